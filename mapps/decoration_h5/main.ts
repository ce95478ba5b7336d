import { openConsoleOnFlag } from 'kit/host/boot'
import { loadRoute } from 'kit/pages/loadRoute'
import { HOME, pages } from '#routes'
import { start } from '#start'

start()
loadRoute(pages, HOME)
openConsoleOnFlag('vc').then(() => import('#view'))
