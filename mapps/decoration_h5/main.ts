/*
 * Starts the app and preloads its start page before the view is imported.
 */
import { openConsoleOnFlag } from 'kit/host/debugConsole'
import { preloadStartPage } from 'kit/pages/preloadStartPage'
import { HOME, pages } from '#routes'
import { start } from '#start'

start()
preloadStartPage(pages, HOME)
openConsoleOnFlag('vc').then(() => import('#view'))
