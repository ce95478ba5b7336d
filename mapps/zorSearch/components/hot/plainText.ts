/** What people read of a title: editors may have marked parts of it up. */
export const plainText = (markup = '') =>
  new DOMParser().parseFromString(markup, 'text/html').body.textContent
