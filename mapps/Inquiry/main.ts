import { launch } from 'kit/app/launch'
import { openConsoleOnFlag } from 'kit/host/boot'
import { loadRoute } from 'kit/pages/loadRoute'
import { askAhead } from '#ahead'
import { qv } from '#host'
import { HOME, pages } from '#routes'

launch(qv)
qv.interactivePopDisabled({ disabled: true }) // a swipe back would close all pages of the window
askAhead(loadRoute(pages, HOME))
openConsoleOnFlag('debug').then(() => import('#view'))
