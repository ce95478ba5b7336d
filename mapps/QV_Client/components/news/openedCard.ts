import { createPageLoader } from 'kit/api/responses'
import { usePageQuery } from 'kit/pages'
import { useNewsStore } from '#stores/news'

/** The style card that the page was opened with, if there is one, and all that lies behind it. */
export function useCard() {
  const query = usePageQuery()
  const id = query('cardId')
  const type = parseInt(query('cardType')) || 0
  const card = { styleCardId: id, channelId: query('id'), styleCardType: type }

  const load = createPageLoader(useNewsStore().getStyleCardContent, { query: () => card })
  return { id, type, load }
}
