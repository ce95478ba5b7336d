import { openConsoleOnFlag } from 'kit/boot'
import { launch } from 'kit/launch'
import { loadRoute } from 'kit/pages/loadRoute'
import { edition } from '#edition'
import { qv } from '#host'
import { pages } from '#routes'

launch(qv)
loadRoute(pages, edition.home)
openConsoleOnFlag('debug').then(() => import('#view'))
