import DOMPurify from 'dompurify'
import { isWebUrl } from '../host/links'

/** Players, maps and votes of other sites run by themselves, and leave the page around them alone. */
DOMPurify.addHook('afterSanitizeAttributes', (element) => {
  // A picture of which its editor says nothing would be read out as the name of its file.
  if (element.localName === 'img' && !element.hasAttribute('alt')) element.setAttribute('alt', '')
  if (element.localName !== 'iframe') return
  const address = element.getAttribute('src') ?? ''
  if (!isWebUrl(address)) return element.remove()
  const isOurs = new URL(address, location.href).origin === location.origin
  const rights = `allow-scripts allow-forms allow-popups allow-presentation`
  element.setAttribute('sandbox', isOurs ? rights : `${rights} allow-same-origin`)
})

const ARTICLE = {
  FORBID_TAGS: ['form'],
  ADD_TAGS: ['iframe'],
  ADD_ATTR: ['allow', 'allowfullscreen', 'frameborder', 'scrolling'],
}

/**
 * Markup from servers, fit to be shown: styles, pictures, media and links stay; scripts, event
 * attributes, script addresses and forms go, and no name in it stands for a global variable. An
 * article also keeps embedded frames, and its style sheets, which whoever shows it confines.
 */
export function cleanHtml(markup: string, isArticle = false): string {
  // Without a forced body the parser moves a leading style sheet out of sight.
  return DOMPurify.sanitize(markup, {
    FORCE_BODY: true,
    SANITIZE_NAMED_PROPS: true,
    ...(isArticle ? ARTICLE : { FORBID_TAGS: ['form', 'style'] }),
  })
}

const INTRODUCTION = {
  ALLOWED_TAGS: 'a b blockquote br div em h1 h2 h3 h4 img li ol p span strong u ul'.split(' '),
  ALLOWED_ATTR: ['href', 'title', 'src', 'alt'],
  ALLOWED_URI_REGEXP: /^(https?:|\/\/|#)/i,
  FORBID_CONTENTS: ['script', 'style', 'iframe', 'object', 'embed', 'noscript', 'template', 'svg'],
}

/**
 * Markup for `Markup` with nothing left in it but headings, paragraphs, lists, links and pictures, in
 * the look of the page around it. Of all else the words stay.
 */
export const cleanPlainly = (markup: string): string => DOMPurify.sanitize(markup, INTRODUCTION)
