import { openOnce } from 'kit/host'
import { loadScript } from 'kit/host/loadScript'
import { CANNOT_OPEN } from 'kit/http/errorMessages'
import { toast } from 'kit/ui/toast'
import { getEnvType } from '#environment'
import { whileNewest } from './taps'

/** What a mini program lets the pages in its web view do. */
interface MiniProgram {
  navigateTo: (page: { url: string }) => void
  switchTab: (page: { url: string }) => void
  navigateBack: (back: { delta: number }) => void
}
type Method = keyof MiniProgram

const after = (time: number) => new Promise<void>((over) => setTimeout(over, time))

/** The first look that finds something, for so many milliseconds. */
async function poll<Found>(look: () => Found | undefined, time: number) {
  for (const end = Date.now() + time; Date.now() < end; await after(50)) {
    const found = look()
    if (found) return found
  }
  return look()
}

const offered = (method: Method) => {
  const { my } = window as { my?: Partial<MiniProgram> }
  return my?.[method] ? my : undefined
}

let reloaded: Promise<unknown> | undefined

/** Alipay's scripts now and then don't come: they are asked for once more. */
async function reload() {
  const scripts = [import.meta.env.VITE_ALIPAY_WEB_VIEW_SCRIPT, import.meta.env.VITE_ALIPAY_SCRIPT]
  for (const script of scripts) {
    await loadScript(`${script}?reload=1&t=${Date.now()}`).catch(() => {})
  }
}

/** What Alipay offers a page, as soon as its scripts are here. */
async function waitForAlipaySdk(method: Method) {
  const found = await poll(() => offered(method), 600)
  if (found) return found
  if (!reloaded) console.warn('支付宝SDK未就绪，尝试重新加载一次', method)
  await (reloaded ??= reload())
  return poll(() => offered(method), 1500)
}

const getWeChatProgram = () =>
  (window as { wx?: { miniProgram?: Partial<MiniProgram> } }).wx?.miniProgram

async function loadWeChatProgram() {
  if (!getWeChatProgram()) await loadScript(import.meta.env.VITE_WECHAT_SCRIPT).catch(() => {})
  return getWeChatProgram()
}

/** Asks the mini program around the page for something. */
export async function askProgram<Name extends Method>(
  method: Name,
  options: Parameters<MiniProgram[Name]>[0],
) {
  const isAlipay = getEnvType() === 'zfb'
  const program = await whileNewest(isAlipay ? waitForAlipaySdk(method) : loadWeChatProgram())
  const ask = program?.[method] as ((given: typeof options) => void) | undefined
  if (ask) openOnce([method, options], () => ask.call(program, options))
  else toast(isAlipay ? '支付宝SDK加载失败，请稍后重试' : CANNOT_OPEN)
}
