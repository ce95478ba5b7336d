import { CANNOT_OPEN } from 'kit/http/errorMessages'
import { toast } from 'kit/ui/toast'

type Ways = typeof import('./opening')

/** What opens things. The page fetches its code after the first screen, before anybody taps. */
export const fetchWays = () => import('./opening')

const by =
  <Name extends 'openWindow' | 'openNewsItem'>(name: Name) =>
  async (...given: Parameters<Ways[Name]>) => {
    const ways = await fetchWays().catch(() => toast(CANNOT_OPEN))
    const open = ways?.[name] as ((...given: unknown[]) => Promise<void>) | undefined
    await open?.(...given)
  }

/** The same as in `opening`, for what stands on the first screen. */
export const openWindow = by('openWindow')
export const openNewsItem = by('openNewsItem')
