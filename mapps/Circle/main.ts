import { launch } from 'kit/app/launch'
import { openConsoleOnFlag } from 'kit/host/boot'
import { loadRoute } from 'kit/pages/loadRoute'
import { askForStart } from '#ahead'
import { qv } from '#host'
import { pages } from '#routes'
import { START } from '#startPage'
import { variant } from '#variant'

launch(qv)
if (loadRoute(pages, variant.home).path === START) askForStart()
openConsoleOnFlag('debug').then(() => import('#view'))
