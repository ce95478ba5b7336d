import { openLink } from './links'
import { addLogEntry } from './log'
import { frameOf, pagePathOf, type Page } from './pages'
import { closeScreen, screenOf } from './screens'
import { openPlaceholder } from './screens/placeholder'

interface MethodOptions {
  url?: string
  success?: (response: object) => void
  complete?: (response: object) => void
}

/**
 * Opens a page of the mini program. Some of these pages only show a web page, whose URL is in the query of
 * `path`. In that case, opens the web page directly.
 */
function openPage(path = '') {
  const webUrl = new URL(path, 'https://program.example').searchParams.get('url')
  if (webUrl && /^https?:/.test(webUrl)) void openLink(webUrl)
  else openPlaceholder('小程序页面', path)
}

const methods: Record<string, (options: MethodOptions, page: Page) => void> = {
  navigateTo: ({ url }) => openPage(url),
  redirectTo: ({ url }) => openPage(url),
  switchTab: ({ url }) => openPage(url),
  reLaunch: ({ url }) => openPage(url),
  navigateBack: (_, page) => closeScreen(screenOf(frameOf(page))),
  postMessage() {},
}

const PROGRAM_NAMES = { weChat: '微信小程序', alipay: '支付宝小程序' }

/** Milliseconds until Alipay adds its API to a page. */
const ALIPAY_DELAY = 400

/** Adds the mini program's API to the `window` of a page: `wx.miniProgram` in WeChat, `my` in Alipay. */
export function addMiniProgramApi(page: Page, program: keyof typeof PROGRAM_NAMES) {
  const createMethod =
    (action: string) =>
    (options: MethodOptions = {}) => {
      const { success, complete, ...parameters } = options
      const note = PROGRAM_NAMES[program]
      addLogEntry({ kind: 'call', page: pagePathOf(page), action, parameters, note })
      methods[action]!(options, page)
      const response = { errMsg: `${action}:ok` }
      page.setTimeout(() => {
        success?.(response)
        complete?.(response)
      })
    }
  const api = {
    ...Object.fromEntries(Object.keys(methods).map((name) => [name, createMethod(name)])),
    getEnv: (callback: (env: object) => void) => callback({ miniprogram: true }),
  }

  if (program === 'alipay') {
    page.setTimeout(() => {
      page.my = api
    }, ALIPAY_DELAY)
    return
  }
  // Ignore assignments to `wx`: some pages load WeChat's own script, which would replace this mock and then
  // find no mini program.
  const wx = { miniProgram: api }
  Object.defineProperty(page, 'wx', { get: () => wx, set() {}, configurable: true })
}
