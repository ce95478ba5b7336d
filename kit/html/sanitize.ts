import DOMPurify from 'dompurify'
import { isWebUrl } from '../host/links'

DOMPurify.addHook('afterSanitizeAttributes', (element) => {
  // Screen readers read out the file name of an image without `alt`.
  if (element.localName === 'img' && !element.hasAttribute('alt')) element.setAttribute('alt', '')
  if (element.localName === 'iframe') sandboxFrame(element)
})

/**
 * Lets embedded players, maps and forms run without access to the page around them. Removes frames that
 * have no web URL.
 */
function sandboxFrame(frame: Element) {
  const url = frame.getAttribute('src') ?? ''
  if (!isWebUrl(url)) {
    frame.remove()
    return
  }
  const permissions = 'allow-scripts allow-forms allow-popups allow-presentation'
  // Other sites need `allow-same-origin` to use their own storage. Pages of our own site don't get this
  // permission, as they could use it to access the page around them.
  const isOurSite = new URL(url, location.href).origin === location.origin
  frame.setAttribute('sandbox', isOurSite ? permissions : `${permissions} allow-same-origin`)
}

const ARTICLE_OPTIONS = {
  FORBID_TAGS: ['form'],
  ADD_TAGS: ['iframe'],
  ADD_ATTR: ['allow', 'allowfullscreen', 'frameborder', 'scrolling'],
}

/**
 * Makes HTML from a server safe to show. Keeps inline styles, images, media and links. Removes scripts,
 * event attributes, `javascript:` URLs and `<form>` tags, but keeps the fields of a form. The attributes
 * `id` and `name` get a prefix, because without it they could replace global variables.
 *
 * @param isArticle also keeps iframes and `<style>` elements. The caller must limit the rules in these
 * elements to the article. Otherwise, they would apply to the whole page.
 */
export const sanitizeHtml = (html: string, isArticle = false): string =>
  DOMPurify.sanitize(html, {
    FORCE_BODY: true, // otherwise a style sheet at the start would be lost
    SANITIZE_NAMED_PROPS: true,
    ...(isArticle ? ARTICLE_OPTIONS : { FORBID_TAGS: ['form', 'style'] }),
  })

const BASIC_OPTIONS = {
  ALLOWED_TAGS: 'a b blockquote br div em h1 h2 h3 h4 img li ol p span strong u ul'.split(' '),
  ALLOWED_ATTR: ['href', 'title', 'src', 'alt'],
  ALLOWED_URI_REGEXP: /^(https?:|\/\/|#)/i,
  FORBID_CONTENTS: ['script', 'style', 'iframe', 'object', 'embed', 'noscript', 'template', 'svg'],
}

/**
 * Reduces HTML to headings, paragraphs, lists, links and images without styles, so that it looks like the
 * page around it. Other elements are replaced by their content.
 */
export const sanitizeBasicHtml = (html: string): string => DOMPurify.sanitize(html, BASIC_OPTIONS)
