import { h, type VNodeArrayChildren } from 'vue'
import { isWebUrl } from '../host/links'

/** Tags that `renderInline` keeps in titles and other single lines. */
const INLINE_TAGS = 'b strong em i u s sub sup small mark span font'.split(' ')
/** Tags that `renderChat` keeps. A `<span>` highlights the name of the user who gets a reply. */
const CHAT_TAGS = ['p', 'span']
/** Tags that `renderPost` keeps. */
const POST_TAGS = [...INLINE_TAGS, ...'p div br ul ol li blockquote a'.split(' ')]

/**
 * Elements that are removed with their content. The text in a `<video>`, for example, is only for browsers
 * that can't play videos.
 */
const HIDDEN_ELEMENT =
  /^(script|style|template|title|noscript|iframe|video|audio|canvas|object|svg)$/i

const BLOCK_TAGS = (
  'p div br hr h1 h2 h3 h4 h5 h6 ul ol dl li dt dd table caption thead tbody tfoot tr td th ' +
  'section article header footer center blockquote pre figure figcaption'
).split(' ')

const isBlock = (node: Node | null) =>
  node instanceof HTMLElement && BLOCK_TAGS.includes(node.localName)

/**
 * Removes whitespace at the start or end of a text if a block element begins or ends there. Such whitespace
 * only formats the HTML source.
 */
function trimBesideBlocks({ data, previousSibling, nextSibling, parentNode }: Text) {
  const text = isBlock(previousSibling ?? parentNode) ? data.replace(/^[ \t\r\n]+/, '') : data
  if (!isBlock(nextSibling ?? parentNode)) return text
  // Without the first group, the search would be slow in texts with much whitespace.
  return text.replace(/(^|[^ \t\r\n])[ \t\r\n]+$/, '$1')
}

/** Parses HTML in the document of a `<template>`, where no script runs and nothing is loaded. */
function parseHtml(html: string) {
  const { ownerDocument } = document.createElement('template').content
  const body = ownerDocument.createElement('body')
  body.innerHTML = html
  return body
}

/** Returns the attributes of a link. Links to web pages open in a new window, other links do nothing. */
const linkAttributes = (href: string) =>
  isWebUrl(href) ? { href, target: '_blank', rel: 'noopener noreferrer' } : {}

/**
 * Renders the content of `parent` with new elements. Of the old attributes, only link URLs and text colours
 * are kept. Elements that aren't allowed are replaced by their content. If `<div>` is allowed, those that
 * are block elements become a `<div>` instead, except table cells.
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
    // Search results highlight the search words with a colour.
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

/** Returns a line of HTML as plain text, for attributes, window titles and the like. */
export const toPlainText = (html: string) =>
  hasMarkup(html) ? renderAllowed(parseHtml(html), []).join('') : html

/** Escapes plain text for interfaces that expect HTML: "a < b" becomes "a &lt; b". */
export const escapeHtml = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;')

/** Matches what follows a "<" if a comment begins there, or a declaration such as "<!doctype html>". */
const COMMENT = String.raw`!--|(?:!\[|!doctype|\?xml)[^<>]*>`
/**
 * Matches the attributes of a tag, but not text such as "a<b && c>d". Each alternative starts with a
 * different character, which keeps the search fast in long texts.
 */
const ATTRIBUTES = String.raw`(?:"[^"]*"|'[^']*'|=[^\s"'<>]*(?![^\s"'<>])|[\w\s/:;.-])*`
/**
 * Matches every "<". If a comment or declaration begins there, the first group contains what `COMMENT`
 * matches. If a tag begins there, the second group contains the tag's name.
 */
const OPENING_BRACKET = new RegExp(
  String.raw`<(?=(${COMMENT})|/?([a-z][a-z\d:]*)(?:[\s/]${ATTRIBUTES})?>|)`,
  'gi',
)

/** Whether a tag is part of HTML, or was added by a word processor, such as "o:p". */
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
    // If a comment or a hidden element has no end, escape its "<". Otherwise the rest of the text would be
    // hidden.
    let end: string | undefined
    if (comment === '!--') end = '-->'
    else if (HIDDEN_ELEMENT.test(tag)) end = `</${tag.toLowerCase()}`
    return !end || occursAfter(end, index) ? bracket : '&lt;'
  })
}

/** Renders a post or another longer text by a user, which may contain HTML. */
export const renderPost = (text: string) =>
  hasMarkup(text) ? renderAllowed(parseHtml(escapeStrayBrackets(text)), POST_TAGS) : text
