import { h, type VNodeArrayChildren } from 'vue'
import { isWebUrl } from '../host/links'

/** Tags that are kept in a single line, such as a title. */
const INLINE_TAGS = 'b strong em i u s sub sup small mark span font'.split(' ')
/** Tags that are kept in chat messages. A `<span>` highlights the name of the user who gets a reply. */
const CHAT_TAGS = ['p', 'span']
/** Tags that are kept in posts. */
const POST_TAGS = [...INLINE_TAGS, ...'p div br ul ol li blockquote a'.split(' ')]

/** Elements whose text isn't shown. A `<video>`, for example, has a text for browsers without video support. */
const HIDDEN_ELEMENT =
  /^(script|style|template|title|noscript|iframe|video|audio|canvas|object|svg)$/i

const BLOCK_TAGS = (
  'p div br hr h1 h2 h3 h4 h5 h6 ul ol dl li dt dd table caption thead tbody tfoot tr td th ' +
  'section article header footer center blockquote pre figure figcaption'
).split(' ')

const isBlock = (node: Node | null) =>
  node instanceof HTMLElement && BLOCK_TAGS.includes(node.localName)

/** Removes whitespace beside block elements from a text. Such whitespace only formats the HTML source. */
function trimBesideBlocks({ data, previousSibling, nextSibling, parentNode }: Text) {
  const text = isBlock(previousSibling ?? parentNode) ? data.replace(/^[ \t\r\n]+/, '') : data
  if (!isBlock(nextSibling ?? parentNode)) return text
  // The group in front keeps the search fast in texts with much whitespace.
  return text.replace(/(^|[^ \t\r\n])[ \t\r\n]+$/, '$1')
}

/** Parses HTML in the document of a `<template>`, where no script runs and nothing is loaded. */
function parseHtml(html: string) {
  const { ownerDocument } = document.createElement('template').content
  const body = ownerDocument.createElement('body')
  body.innerHTML = html
  return body
}

/** Returns the attributes of a link. Web pages open in a new window. Links to anything else do nothing. */
const linkAttributes = (href: string) =>
  isWebUrl(href) ? { href, target: '_blank', rel: 'noopener noreferrer' } : {}

/**
 * Renders the content of a node with new elements. The only attributes that these have are link URLs and text
 * colours. Elements that aren't allowed are replaced by their content. If `<div>` is allowed, other block
 * elements become a `<div>`.
 */
const renderAllowed = (parent: Node, allowedTags: string[]): VNodeArrayChildren =>
  Array.from(parent.childNodes).flatMap((node) => {
    if (node instanceof Text) return trimBesideBlocks(node)
    if (!(node instanceof HTMLElement) || HIDDEN_ELEMENT.test(node.localName)) return []
    const children = renderAllowed(node, allowedTags)
    if (!allowedTags.includes(node.localName)) {
      if (!isBlock(node)) return children
      if (node.nextSibling) children.push(' ')
      const becomesDiv = allowedTags.includes('div') && !/^t[dh]$/.test(node.localName)
      return becomesDiv ? h('div', children) : children
    }
    if (node.localName === 'a') {
      return h('a', linkAttributes(node.getAttribute('href') ?? ''), children)
    }
    // Search results have the search words in another colour.
    const color = node.style.color || node.getAttribute('color')
    const tag = node.localName === 'font' ? 'span' : node.localName
    return h(tag, color ? { style: { color } } : null, children)
  })

const hasMarkup = (text: string) => /[<&]/.test(text)

/**
 * Renders a title or another single line. Keeps bold and coloured text, but no links, images or blocks.
 */
export const renderInline = (html: string) =>
  hasMarkup(html) ? renderAllowed(parseHtml(html), INLINE_TAGS) : html

/** Renders a chat message. */
export const renderChat = (html: string) =>
  hasMarkup(html) ? renderAllowed(parseHtml(html), CHAT_TAGS) : html

/** Returns the text of a single line of HTML, for attributes, window titles and the like. */
export const toPlainText = (html: string) =>
  hasMarkup(html) ? renderAllowed(parseHtml(html), []).join('') : html

/** Turns plain text into HTML, for interfaces that expect HTML. */
export const escapeHtml = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;')

/** Start of a comment, or a whole declaration or processing instruction, as word processors add them. */
const COMMENT = String.raw`!--|(?:!\[|!doctype|\?xml)[^<>]*>`
/**
 * Attributes of a tag. Doesn't match text such as "a<b && c>d". Each alternative starts with another
 * character, which keeps the search fast in long texts.
 */
const ATTRIBUTES = String.raw`(?:"[^"]*"|'[^']*'|=[^\s"'<>]*(?![^\s"'<>])|[\w\s/:;.-])*`
/** Any "<". Captures the start of the comment or the name of the tag, if one begins there. */
const OPENING_BRACKET = new RegExp(
  String.raw`<(?=(${COMMENT})|/?([a-z][a-z\d:]*)(?:[\s/]${ATTRIBUTES})?>|)`,
  'gi',
)

/** Returns whether a tag is part of HTML, or was added by a word processor, such as "o:p". */
const isKnownTag = (name: string) =>
  HIDDEN_ELEMENT.test(name) ||
  /^\w+:[a-z]/i.test(name) ||
  !(document.createElement(name) instanceof HTMLUnknownElement)

/**
 * Escapes each "<" that users typed as a character, as in "i <3 you", and keeps the tags. The result can
 * be used as HTML, but isn't sanitized.
 */
export function escapeStrayBrackets(text: string) {
  const lastIndexes = new Map<string, number>()
  function occursAfter(searched: string, index: number) {
    if (!lastIndexes.has(searched)) {
      lastIndexes.set(searched, text.toLowerCase().lastIndexOf(searched))
    }
    return lastIndexes.get(searched)! >= index
  }

  return text.replace(OPENING_BRACKET, (bracket, comment = '', tag = '', index: number) => {
    if (!comment && !(tag && isKnownTag(tag))) return '&lt;'
    // A comment or hidden element that never ends would hide the rest of the text.
    let end: string | undefined
    if (comment === '!--') end = '-->'
    else if (HIDDEN_ELEMENT.test(tag)) end = `</${tag.toLowerCase()}`
    return !end || occursAfter(end, index) ? bracket : '&lt;'
  })
}

/** Renders a post or another longer text by a user, which may contain HTML. */
export const renderPost = (text: string) =>
  hasMarkup(text) ? renderAllowed(parseHtml(escapeStrayBrackets(text)), POST_TAGS) : text
