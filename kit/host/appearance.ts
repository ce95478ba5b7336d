import { ensureContrast } from '../utils/contrast'
import { getUserAgentValue, isIos } from './env'

/** Selectors of elements for which pages often set a font. */
const TEXT_ELEMENTS =
  'a,b,dd,div,dl,dt,em,h1,h2,h3,h4,h5,h6,i,img,input,label,ol,p,span,strong,table,tbody,td,' +
  'textarea,tfoot,th,thead,tr,ul,page,view'

interface FontOptions {
  /** Format of the font file for `@font-face`, such as "woff2". */
  format?: string
  /** Also replaces the fonts that the page's styles set for single elements. */
  allElements?: boolean
}

/** Sets the font of the page to the font file at `url`. Styles can refer to this font as "MyFont". */
export function applyFont(url: string, { format, allElements }: FontOptions = {}): void {
  const hint = format ? ` format("${format}")` : ''
  const style = document.createElement('style')
  style.textContent = `
    @font-face { font-family: MyFont; src: url("${url}")${hint}; font-display: swap }
    html,body${allElements ? `,${TEXT_ELEMENTS}` : ''} { font-family: MyFont, sans-serif !important }`
  document.head.append(style)
}

/** Sets the font of the page to the one that the host app provides to its web views. */
export function applyHostFont(): void {
  applyFont(isIos() ? 'velmormmfont://custom.TTF' : 'client_font/custom.TTF')
}

/** Sets the theme colour to that of the host app. Outside the host the default colour stays. */
export function applyHostColor(): void {
  document.documentElement.style.setProperty(
    '--theme',
    ensureContrast(getUserAgentValue('subjectColor')),
  )
}

/** Values for `format()` in `@font-face`, by file extension. */
const FONT_FORMATS = new Map([
  ['woff', 'woff'],
  ['woff2', 'woff2'],
  ['otf', 'opentype'],
])

/**
 * Sets the font of the page and all its elements to a Base64-encoded font file. Returns `false` if `data`
 * is empty or contains characters that Base64 doesn't use. Throws if `data` can't be decoded.
 *
 * @param type file extension in upper or lower case: "ttf", "otf", "woff" or "woff2"
 */
export function applyBase64Font(data: string, type: string): boolean {
  if (!/^[A-Za-z0-9+/]+={0,2}$/.test(data)) return false
  const extension = type.toLowerCase()
  const binary = atob(data)
  const bytes = new Uint8Array(binary.length)
  for (let i = 0; i < binary.length; i++) bytes[i] = binary.charCodeAt(i)
  const url = URL.createObjectURL(new Blob([bytes], { type: `font/${extension}` }))
  applyFont(url, { format: FONT_FORMATS.get(extension) ?? 'truetype', allElements: true })
  return true
}
