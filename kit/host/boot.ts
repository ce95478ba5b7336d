import { ensureContrast } from '../utils/contrast'
import { once } from '../utils/once'
import { getUserAgentValue, isIos } from './env'

const scripts = new Map<string, Promise<void>>()

/** Browsers hold this very machine to be as safe as HTTPS; it's where the development hosts live. */
const isSecure = ({ protocol, hostname }: URL) =>
  protocol === 'https:' || (protocol === 'http:' && /^(.+\.)?localhost$/.test(hostname))

/**
 * Runs a script from elsewhere, once per address; a load that failed can be tried again. Rejects
 * addresses that aren't secure and, when `allowed` lists origins, those of any other origin.
 */
export async function loadScript(src: string, allowed?: string[]): Promise<void> {
  const address = new URL(src, location.href)
  if (!isSecure(address) || (allowed && !allowed.includes(address.origin))) {
    throw new Error(`Script refused: ${address.origin} is not allowed`)
  }
  let load = scripts.get(address.href)
  if (!load) {
    load = isOnPage(address) ? Promise.resolve() : insertScript(src)
    scripts.set(address.href, load)
    load.catch(() => scripts.delete(address.href))
  }
  return load
}

const isOnPage = ({ href }: URL) => Array.from(document.scripts).some(({ src }) => src === href)

function insertScript(src: string) {
  const script = document.createElement('script')
  script.async = true
  script.charset = 'UTF-8'
  script.src = src
  return new Promise<void>((loaded, failed) => {
    const fail = () => {
      script.remove()
      failed(new Error(`Script did not load: ${src}`))
    }
    // Browsers themselves wait for minutes.
    const hopeless = setTimeout(fail, 15_000)
    script.onerror = fail
    script.onload = () => {
      clearTimeout(hopeless)
      loaded()
    }
    document.body.append(script)
  })
}

const loadConsole = once(async () => new (await import('vconsole')).default())

/** Brings up the debug console on the page. A page whose console can't be loaded goes without. */
export async function openConsole(): Promise<void> {
  await loadConsole().catch(() => {})
}

/**
 * Opens the debug console where the page's address holds the flag as 1. An app mounts after it, and
 * after what it has asked for has set out: building the page keeps a slow phone busy.
 */
export async function openConsoleOnFlag(flag: 'debug' | 'vc'): Promise<void> {
  const [, value] = location.href.split(new RegExp(`[?&]${flag}=`))
  if (parseFloat(value ?? '') === 1) await openConsole()
  await new Promise((sent) => setTimeout(sent))
}

/** Elements that pages tend to give a font of their own. */
const TEXT_ELEMENTS =
  'a,b,dd,div,dl,dt,em,h1,h2,h3,h4,h5,h6,i,img,input,label,ol,p,span,strong,table,tbody,td,' +
  'textarea,tfoot,th,thead,tr,ul,page,view'

interface FontOptions {
  /** Format hint of the source, such as "woff2". */
  format?: string
  /** Wins over fonts that the page sets on single elements, too. */
  everywhere?: boolean
}

/** Shows the page in the font at `source`, which styles know as "MyFont". */
export function applyFont(source: string, { format, everywhere }: FontOptions = {}): void {
  const hint = format ? ` format("${format}")` : ''
  const style = document.createElement('style')
  style.textContent = `
    @font-face { font-family: MyFont; src: url("${source}")${hint}; font-display: swap }
    html,body${everywhere ? `,${TEXT_ELEMENTS}` : ''} { font-family: MyFont, sans-serif !important }`
  document.head.append(style)
}

/** Shows the page in the font that the host serves to its web view. */
export function applyHostFont(): void {
  applyFont(isIos() ? 'velmormmfont://custom.TTF' : 'client_font/custom.TTF')
}

/** Colours the page as the host does; outside the host it keeps its own colour. */
export function applyHostColor(): void {
  document.documentElement.style.setProperty(
    '--theme',
    ensureContrast(getUserAgentValue('subjectColor')),
  )
}

const FORMAT_HINTS = new Map([
  ['woff', 'woff'],
  ['woff2', 'woff2'],
  ['otf', 'opentype'],
])

/**
 * Shows the whole page, single elements too, in a font file given as Base64 text. Gives false for
 * data that isn't Base64 and throws when the font can't be put in place.
 *
 * @param type kind of the file: "ttf", "otf", "woff" or "woff2", in any case
 */
export function applyFontData(data: string, type: string): boolean {
  if (!/^[A-Za-z0-9+/]+={0,2}$/.test(data)) return false
  const kind = type.toLowerCase()
  const text = atob(data)
  const bytes = new Uint8Array(text.length)
  for (let i = 0; i < text.length; i++) bytes[i] = text.charCodeAt(i)
  const source = URL.createObjectURL(new Blob([bytes], { type: `font/${kind}` }))
  applyFont(source, { format: FORMAT_HINTS.get(kind) ?? 'truetype', everywhere: true })
  return true
}
