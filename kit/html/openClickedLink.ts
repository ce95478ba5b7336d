import { openOutsideApp } from '../host/openOutsideApp'
import { headerHeight } from '../host/statusBar'
import { findScroller, getVisibleBounds } from '../scrolling/useScroller'

/** Links that the phone opens by itself. iOS also adds `tel:` links to phone numbers in the text. */
const SYSTEM_LINK = /^(tel|mailto|sms):/

/** Encodes the name of a section like the `hash` of a link. */
const toHash = (name: string | null) =>
  Object.assign(document.createElement('a'), { href: `#${name}` }).hash

/**
 * Scrolls to a section of the text.
 *
 * @param content element that contains the link, but not always the section: a video may split an article
 * @param hash of the link, such as "#part-2"
 */
function scrollToSection(content: HTMLElement, hash: string) {
  const page = content.closest('.page') ?? document
  const sectionHash = `#user-content-${hash.slice(1)}` // `sanitizeHtml` adds this prefix to names
  const section = Array.from(page.querySelectorAll('[id], [name]')).find((element) =>
    [element.id, element.getAttribute('name')].some((name) => toHash(name) === sectionHash),
  )
  if (!section) return
  const scroller = findScroller(content)
  const distance = section.getBoundingClientRect().top - getVisibleBounds(scroller).top
  scroller.scrollTop += distance - headerHeight // a title bar may cover the start of the scroller
}

/**
 * Click handler for an element that contains HTML. Opens links outside the app. Links to a section of the text
 * only scroll: the router would take them for one of the app's pages.
 */
export function openClickedLink(event: MouseEvent) {
  const link = (event.target as Element).closest<HTMLAnchorElement | HTMLAreaElement>('a, area')
  if (!link || SYSTEM_LINK.test(link.protocol)) return
  event.preventDefault()
  if (link.getAttribute('href')?.startsWith('#')) {
    scrollToSection(event.currentTarget as HTMLElement, link.hash)
  } else {
    openOutsideApp(link.href)
  }
}
