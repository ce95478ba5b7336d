import { openConsoleOnFlag } from 'kit/boot'
import { launch } from 'kit/launch'
import { loadRoute } from 'kit/pages/loadRoute'
import { askForStart } from '#ahead'
import { edition } from '#edition'
import { qv } from '#host'
import { pages, START } from '#routes'

launch(qv)
if (loadRoute(pages, edition.home).path === START) askForStart()
openConsoleOnFlag('debug').then(() => import('#view'))
