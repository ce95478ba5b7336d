/*
 * Sets up the app, starts preloading the home page, and imports the view only after the console
 * step resolves.
 */
import { initApp } from 'kit/app/initApp'
import { openConsoleOnFlag } from 'kit/host/debugConsole'
import { preloadStartPage } from 'kit/pages/preloadStartPage'
import { qv } from '#host'
import { HOME, pages } from '#routes'

initApp(qv, { siteIdSource: 'userAgent' })
preloadStartPage(pages, HOME)
openConsoleOnFlag('vc').then(() => import('#view'))
