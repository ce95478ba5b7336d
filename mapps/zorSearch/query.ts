const { hash } = location
const query = new URLSearchParams(hash.slice(hash.indexOf('?') + 1)) // keywords may hold another "?"

/** Which results the host has this view for; anything but 0 to 5 is an empty page. */
export const pageType = parseInt(query.get('pageType') ?? '0')

/** What stood in the search bar when the view was opened. */
export const firstKeywords = query.get('keywords') ?? ''
