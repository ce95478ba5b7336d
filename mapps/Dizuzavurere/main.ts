/*
 * Starts the app and the loading of its first page, fetching news channels ahead only for home,
 * before the view is imported.
 */
import { initApp } from 'kit/app/initApp'
import { openConsoleOnFlag } from 'kit/host/debugConsole'
import { preloadStartPage } from 'kit/pages/preloadStartPage'
import { newsChannels } from '#components/home/newsChannels'
import { qv } from '#host'
import { HOME, pages } from '#routes'
import '#silence'

initApp(qv)
if (preloadStartPage(pages, HOME).path === HOME) newsChannels.prefetch()
openConsoleOnFlag('vc').then(() => import('#view'))
