import { initApp } from 'kit/app/initApp'
import { openConsoleOnFlag } from 'kit/host/debugConsole'
import { preloadStartPage } from 'kit/pages/preloadStartPage'
import { askAhead } from '#ahead'
import { qv } from '#host'
import { HOME, pages } from '#routes'

initApp(qv)
qv.interactivePopDisabled({ disabled: true }) // a swipe back would close all pages of the window
askAhead(preloadStartPage(pages, HOME))
openConsoleOnFlag('debug').then(() => import('#view'))
