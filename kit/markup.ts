import { h, type VNodeArrayChildren } from 'vue'
import { isWebAddress } from './links'

/** What markup may do within a line. */
const IN_A_LINE = 'b strong em i u s sub sup small mark span font'.split(' ')
/** What chats know: paragraphs, in which those whom somebody answers stand out. */
const IN_A_CHAT = ['p', 'span']
/** What people may do in what they write. */
const IN_A_POST = [...IN_A_LINE, ...'p div br ul ol li blockquote a'.split(' ')]

const UNSEEN = /^(script|style|template|title|noscript)$/

/** What stands apart from what follows it, and does so in a line by a space. */
const BLOCK = /^(p|div|br|li|h\d)$/

const parse = (html: string) => new DOMParser().parseFromString(html, 'text/html').body

/** Links lead to the web alone, in a window of their own. */
const linkOf = (href: string) =>
  isWebAddress(href) ? { href, target: '_blank', rel: 'noopener noreferrer' } : {}

/** Draws anew what is allowed, and of the rest its words: nothing else can come through. */
const draw = (within: Node, allowed: string[]): VNodeArrayChildren =>
  Array.from(within.childNodes).flatMap((node) => {
    if (node instanceof Text) return node.data
    if (!(node instanceof HTMLElement) || UNSEEN.test(node.localName)) return []
    const inner = draw(node, allowed)
    if (!allowed.includes(node.localName)) {
      return BLOCK.test(node.localName) && node.nextSibling ? [...inner, ' '] : inner
    }
    if (node.localName === 'a') return h('a', linkOf(node.getAttribute('href') ?? ''), inner)
    // Search services colour the words that were found.
    const color = node.style.color || node.getAttribute('color')
    const name = node.localName === 'font' ? 'span' : node.localName
    return h(name, color ? { style: { color } } : null, inner)
  })

const hasMarks = (html: string) => /[<&]/.test(html)

/** A line of text in which some words may stand out: no links, pictures or styles. */
export const drawLine = (html: string) => (hasMarks(html) ? draw(parse(html), IN_A_LINE) : html)

/** What somebody says in a chat, as its input field writes it. */
export const drawChat = (html: string) => (hasMarks(html) ? draw(parse(html), IN_A_CHAT) : html)

/** The words of a line, for where no markup can stand. */
export const wordsOf = (html: string) => (hasMarks(html) ? draw(parse(html), []).join('') : html)

/** Plain text as markup, for who takes nothing else: characters of markup stand as they were typed. */
export const escapeText = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;')

const TAG = new RegExp(`<(?!/?(${IN_A_POST.join('|')})\\b)`, 'gi')

/** What people wrote as proper markup: "<" that opens nothing they may use is what they typed. */
export const markupOf = (text: string) => text.replace(TAG, '&lt;')

/** What people wrote. */
export const drawPost = (text: string) =>
  hasMarks(text) ? draw(parse(markupOf(text)), IN_A_POST) : text
