import { watch } from 'vue'
import { isDone, type PageQuery } from '#api/answer'
import { getAllContentList, getContentByTopic, getPlateContentList } from '#api/city'
import { pageUpTo, useBottomList } from '#bottomList'
import { usePraiseSync } from '#praise'

/** Which posts: all, those about a topic, or those in a circle. */
export const PostChoice = { ALL: 1, TOPIC: 2, CIRCLE: 3 } as const

function ask(choice: number, page: PageQuery, id?: string) {
  if (choice === PostChoice.ALL) return getAllContentList(page)
  if (choice === PostChoice.TOPIC && id) return getContentByTopic({ ...page, topicId: id })
  if (choice === PostChoice.CIRCLE && id) return getPlateContentList({ ...page, plateId: id })
}

/** Posts of the community, with what the reader has praised. */
export function usePosts(choice: number, id?: string, pageSize = 10) {
  const list = useBottomList(async (pageNum, size) => {
    const asked = ask(choice, { pageNum, pageSize: size }, id)
    if (!asked) return []
    const [answer] = await asked
    // Pages may hold fewer posts than there are on them.
    return isDone(answer) ? pageUpTo(answer.list, answer.total, pageNum * size) : undefined
  }, pageSize)

  const { refreshUserPraiseState } = usePraiseSync({ getList: () => list.rows.value })
  watch(list.rows, (posts) => posts.length && refreshUserPraiseState({ adjustCount: false }))
  return list
}
