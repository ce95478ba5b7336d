import { computed } from 'vue'
import { useShareCard } from 'kit/app/share'
import { siteInfo } from '#site'

/** What names a reader, or is their login: nobody else's business. */
const PRIVATE = ['ticket', 'openId', 'userId']

const withoutPrivate = (query: string) =>
  query
    .split('&')
    .filter((pair) => !PRIVATE.includes(pair.split('=')[0]!))
    .join('&')

/** This page's address without what belongs to its reader. */
export const shareLink = (address = location.href) =>
  address
    .replace(/\?([^#?]*)/g, (_, query: string) => `?${withoutPrivate(query)}`)
    .replace(/\?(?=#|$)/g, '')

/** What a browser's own menu shares of the page. */
export function useSharing(title: () => string) {
  const card = computed(() => {
    const { name, logo: imgUrl } = siteInfo.value
    if (!name) return
    const desc = `更多精彩内容，尽在${name}客户端`
    return { title: title(), desc, link: shareLink(), imgUrl }
  })
  useShareCard(() => card.value)
}
