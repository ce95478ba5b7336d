import { launch } from 'kit/app/launch'
import { openConsoleOnFlag } from 'kit/host/boot'
import { loadRoute } from 'kit/pages/loadRoute'
import { newsChannels } from '#components/home/newsChannels'
import { qv } from '#host'
import { HOME, pages } from '#routes'
import '#silence'

launch(qv)
if (loadRoute(pages, HOME).path === HOME) newsChannels.send()
openConsoleOnFlag('vc').then(() => import('#view'))
