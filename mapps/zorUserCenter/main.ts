import { openConsoleOnFlag } from 'kit/boot'
import { launch } from 'kit/launch'
import { loadRoute } from 'kit/pages/loadRoute'
import { qv } from '#host'
import { HOME, pages } from '#routes'

launch(qv, { siteFrom: 'userAgent' })
loadRoute(pages, HOME)
openConsoleOnFlag('vc').then(() => import('#view'))
