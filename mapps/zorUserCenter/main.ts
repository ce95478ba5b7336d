import { launch } from 'kit/app/launch'
import { openConsoleOnFlag } from 'kit/host/boot'
import { loadRoute } from 'kit/pages/loadRoute'
import { qv } from '#host'
import { HOME, pages } from '#routes'

launch(qv, { siteFrom: 'userAgent' })
loadRoute(pages, HOME)
openConsoleOnFlag('vc').then(() => import('#view'))
