import { usePageQuery } from 'kit/pages'
import type { PageLoader } from 'kit/widgets/paging'
import type { NewsRecord } from '#api/news'
import { useNewsStore } from '#stores/news'

/** The style card that the page was opened with, if there is one, and all that lies behind it. */
export function useCard() {
  const query = usePageQuery()
  const id = query('cardId')
  const type = parseInt(query('cardType')) || 0
  const card = { styleCardId: id, channelId: query('id'), styleCardType: type }

  const load: PageLoader<NewsRecord> = async (pageNum, pageSize) => {
    const [answer] = await useNewsStore().getStyleCardContent({ ...card, pageNum, pageSize })
    return answer?.list
  }
  return { id, type, load }
}
