import { h, type VNodeArrayChildren } from 'vue'
import { isWebUrl } from '../host/links'

/** What markup may do within a line. */
const IN_A_LINE = 'b strong em i u s sub sup small mark span font'.split(' ')
/** What chats know: paragraphs, in which those whom somebody answers stand out. */
const IN_A_CHAT = ['p', 'span']
/** What people may do in what they write. */
const IN_A_POST = [...IN_A_LINE, ...'p div br ul ol li blockquote a'.split(' ')]

/** What no words of the text stand in: those of films and frames are for browsers without them. */
const UNSEEN = /^(script|style|template|title|noscript|iframe|video|audio|canvas|object|svg)$/i

/** What stands apart from what is around it, in a line by a space. */
const BLOCKS = (
  'p div br hr h1 h2 h3 h4 h5 h6 ul ol dl li dt dd table caption thead tbody tfoot tr td th ' +
  'section article header footer center blockquote pre figure figcaption'
).split(' ')

const isBlock = (node: Node | null) =>
  node instanceof HTMLElement && BLOCKS.includes(node.localName)

/** The words of a text. Blanks and line breaks beside a block only lay the markup out. */
function wordsBeside({ data, previousSibling, nextSibling, parentNode }: Text) {
  const words = isBlock(previousSibling ?? parentNode) ? data.replace(/^[ \t\r\n]+/, '') : data
  if (!isBlock(nextSibling ?? parentNode)) return words
  return words.replace(/(^|[^ \t\r\n])[ \t\r\n]+$/, '$1') // tries each row of blanks once
}

/** Templates belong to a document in which nothing runs or loads, and films cost no player. */
function parse(html: string) {
  const { ownerDocument } = document.createElement('template').content
  const body = ownerDocument.createElement('body')
  body.innerHTML = html
  return body
}

/** Links lead to the web alone, in a window of their own. */
const linkOf = (href: string) =>
  isWebUrl(href) ? { href, target: '_blank', rel: 'noopener noreferrer' } : {}

/** Draws anew what is allowed, and of the rest its words: nothing else can come through. */
const draw = (within: Node, allowed: string[]): VNodeArrayChildren =>
  Array.from(within.childNodes).flatMap((node) => {
    if (node instanceof Text) return wordsBeside(node)
    if (!(node instanceof HTMLElement) || UNSEEN.test(node.localName)) return []
    const inner = draw(node, allowed)
    if (!allowed.includes(node.localName)) {
      if (!isBlock(node)) return inner
      if (node.nextSibling) inner.push(' ')
      return allowed.includes('div') && !/^t[dh]$/.test(node.localName) ? h('div', inner) : inner
    }
    if (node.localName === 'a') return h('a', linkOf(node.getAttribute('href') ?? ''), inner)
    // Search services colour the words that were found.
    const color = node.style.color || node.getAttribute('color')
    const name = node.localName === 'font' ? 'span' : node.localName
    return h(name, color ? { style: { color } } : null, inner)
  })

const hasMarks = (html: string) => /[<&]/.test(html)

/** A line of text in which some words may stand out: no links, pictures or styles. */
export const renderInline = (html: string) => (hasMarks(html) ? draw(parse(html), IN_A_LINE) : html)

/** What somebody says in a chat, as its input field writes it. */
export const renderChat = (html: string) => (hasMarks(html) ? draw(parse(html), IN_A_CHAT) : html)

/** The words of a line, for where no markup can stand. */
export const toPlainText = (html: string) =>
  hasMarks(html) ? draw(parse(html), []).join('') : html

/** Plain text as markup, for who takes nothing else: characters of markup stand as they were typed. */
export const escapeHtml = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;')

/** What programs leave for each other: comments, and the notes of word processors. */
const NOTE = String.raw`!--|(?:!\[|!doctype|\?xml)[^<>]*>`
/**
 * What a tag may say of itself; who writes "a<b && c>d" means none. Each part begins in its own way, so
 * that even long texts are read once.
 */
const ATTRIBUTES = String.raw`(?:"[^"]*"|'[^']*'|=[^\s"'<>]*(?![^\s"'<>])|[\w\s/:;.-])*`
/** "<", with the note or the name of the tag that it begins, if it begins a whole one. */
const OPENING = new RegExp(
  String.raw`<(?=(${NOTE})|/?([a-z][a-z\d:]*)(?:[\s/]${ATTRIBUTES})?>|)`,
  'gi',
)

/** Whether browsers know an element. Word processors add some, such as "o:p". */
const isElement = (name: string) =>
  UNSEEN.test(name) ||
  /^\w+:[a-z]/i.test(name) ||
  !(document.createElement(name) instanceof HTMLUnknownElement)

/** What people wrote as proper markup: "<" that begins no element is what they typed. */
export function escapeStrayBrackets(text: string) {
  const lastPlaces: Record<string, number> = {}
  const isAhead = (end: string, place: number) =>
    (lastPlaces[end] ??= text.toLowerCase().lastIndexOf(end)) >= place

  return text.replace(OPENING, (mark, note = '', name = '', place: number) => {
    if (!note && !(name && isElement(name))) return '&lt;'
    // What hides words and never ends would take the rest of the text with it.
    const end = note === '!--' ? '-->' : UNSEEN.test(name) && `</${name.toLowerCase()}`
    return !end || isAhead(end, place) ? mark : '&lt;'
  })
}

/** What people wrote. */
export const renderPost = (text: string) =>
  hasMarks(text) ? draw(parse(escapeStrayBrackets(text)), IN_A_POST) : text
