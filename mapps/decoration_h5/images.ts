import { variant } from '#variant'

/** Before its address the composer of one variant writes that of its own preview. */
const PREVIEW = import.meta.env.VITE_DECORATION_PREVIEW

/** The full address of a picture that an operator chose. */
export function resolveImageUrl(path = '') {
  if (!path || path.startsWith('/src/static')) return path
  const preview = `${PREVIEW}/preview/`
  if (path.startsWith(preview)) return `${preview.split('//')[0]}//${path.slice(preview.length)}`
  if (/^https?:\/\//.test(path)) return path
  return variant.imgBaseUrl + (path.startsWith('/pagecomposer') ? '' : '/pagecomposer') + path
}
