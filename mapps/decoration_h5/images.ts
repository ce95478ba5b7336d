import { edition } from '#edition'

/** Before its address the composer of one edition writes that of its own preview. */
const PREVIEW = import.meta.env.VITE_DECORATION_PREVIEW

/** The full address of a picture that an operator chose. */
export function resolveImageUrl(path = '') {
  if (!path || path.startsWith('/src/static')) return path
  const preview = `${PREVIEW}/preview/`
  if (path.startsWith(preview)) return `${preview.split('//')[0]}//${path.slice(preview.length)}`
  if (/^https?:\/\//.test(path)) return path
  return edition.imgBaseUrl + (path.startsWith('/pagecomposer') ? '' : '/pagecomposer') + path
}
