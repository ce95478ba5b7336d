import DOMPurify from 'dompurify'

/**
 * Markup from servers and users, fit to be shown: styles, pictures, media and links stay; scripts,
 * event attributes, script addresses and forms go, and no name in it stands for a global variable.
 * Style sheets would reach the whole page: only who confines them keeps them, by `withSheets`.
 */
export function cleanHtml(markup: string, withSheets = false): string {
  // Without a forced body the parser moves a leading style sheet out of sight.
  return DOMPurify.sanitize(markup, {
    FORCE_BODY: true,
    FORBID_TAGS: withSheets ? ['form'] : ['form', 'style'],
    SANITIZE_NAMED_PROPS: true,
  })
}
