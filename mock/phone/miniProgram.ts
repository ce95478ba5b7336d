import { openAddress } from './addresses'
import { log } from './log'
import { frameOf, nameOf, type Page } from './pages'
import { close, screenOf } from './screens'
import { openNative } from './screens/native'

interface Given {
  url?: string
  success?: (answer: object) => void
  complete?: (answer: object) => void
}

/** Pages of the programs that show one of the web; the others are only named. */
function openPage(url = '') {
  const address = new URL(url, 'https://program.example').searchParams.get('url')
  if (address && /^https?:/.test(address)) void openAddress(address)
  else openNative('小程序页面', url)
}

const actions: Record<string, (given: Given, page: Page) => void> = {
  navigateTo: ({ url }) => openPage(url),
  redirectTo: ({ url }) => openPage(url),
  switchTab: ({ url }) => openPage(url),
  reLaunch: ({ url }) => openPage(url),
  navigateBack: (_, page) => close(screenOf(frameOf(page))),
  postMessage() {},
}

const NAMES = { weChat: '微信小程序', alipay: '支付宝小程序' }

/** How long Alipay's interface needs until it is there. */
const LATE = 400

/** Lends a page what the mini program around its web view does for it. The log says what it asked. */
export function lendProgram(page: Page, program: keyof typeof NAMES) {
  const ask =
    (action: string) =>
    (given: Given = {}) => {
      const { success, complete, ...parameters } = given
      log({ kind: 'call', window: nameOf(page), action, parameters, remark: NAMES[program] })
      actions[action]!(given, page)
      const answer = { errMsg: `${action}:ok` }
      page.setTimeout(() => {
        success?.(answer)
        complete?.(answer)
      })
    }
  const methods = Object.fromEntries(Object.keys(actions).map((name) => [name, ask(name)]))
  const lent = { ...methods, getEnv: (tell: (env: object) => void) => tell({ miniprogram: true }) }

  if (program === 'alipay') {
    page.setTimeout(() => {
      page.my = lent
    }, LATE)
    return
  }
  // The page may clear it and load WeChat's own script, which would know no program here.
  const wx = { miniProgram: lent }
  Object.defineProperty(page, 'wx', { get: () => wx, set() {}, configurable: true })
}
