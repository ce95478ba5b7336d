/*
 * Starts the app: sets up the host, preloads the variant's start page, and imports the view once
 * `openConsoleOnFlag` has resolved.
 */
import { initApp } from 'kit/app/initApp'
import { openConsoleOnFlag } from 'kit/host/debugConsole'
import { preloadStartPage } from 'kit/pages/preloadStartPage'
import { askForStart } from '#ahead'
import { qv } from '#host'
import { pages } from '#routes'
import { START } from '#startPage'
import { variant } from '#variant'

initApp(qv)
if (preloadStartPage(pages, variant.home).path === START) askForStart()
openConsoleOnFlag('debug').then(() => import('#view'))
