import DOMPurify from 'dompurify'

/**
 * Markup from servers and users, fit to be shown: styles, pictures, media and links stay; scripts,
 * event attributes and script addresses go.
 */
export function cleanHtml(markup: string): string {
  // Without a forced body the parser moves a leading style sheet out of sight.
  return DOMPurify.sanitize(markup, { FORCE_BODY: true })
}
