import { computed, ref, watch } from 'vue'
import { createPageLoader } from 'kit/api/responses'
import { isVideoFile } from 'kit/community/types'
import { usePaging } from 'kit/lists/usePaging'
import { onUserChange } from 'kit/user'
import { getVideoListByColumnCode, type Post } from '#api/posts'
import { usePost } from '#components/post/usePost'

/** With so many films left or fewer it is time for others. */
const ENOUGH = 3

/** The film of a post: pictures may stand before it, or there is none. */
export const filmOf = ({ files = [] }: Post) => files.find(isVideoFile)

/** Posts with films: the one that was opened, then others of its circle and topics. */
export function useFilms(id: string) {
  const films = ref<Post[]>([])
  const opening = usePost(id)
  const { data: opened } = opening

  const others = createPageLoader(getVideoListByColumnCode, {
    query() {
      const { plateId, topicInfo } = opened.value!
      return {
        ...(plateId && { plateId }),
        ...(topicInfo && { topicIds: topicInfo.map(({ topicId }) => topicId).join(',') }),
      }
    },
    toRows({ list = [] }) {
      const known = new Set(films.value.map((post) => post.id))
      return list.filter((post) => filmOf(post) && !known.has(post.id))
    },
  })
  const paging = usePaging({ rows: films, load: others, pageSize: () => 10, keepAddedRows: true })

  watch(opened, (post) => {
    if (!post || !filmOf(post)) return
    paging.reload()
    films.value = [post]
  })
  onUserChange(() => {
    films.value = []
    opening.reloadForNewUser()
  })

  /** How many films follow the one that is shown. With each swipe a failed page gets another try. */
  const left = ref(0)
  const loadOn = () => left.value <= ENOUGH && paging.loadNextPage()
  watch(left, loadOn)
  watch(paging.state, (state) => state === 'hasMore' && loadOn())

  return {
    films,
    opening,
    left,
    /** The reader waits for films that could not be loaded. */
    isStuck: computed(() => paging.state.value === 'failed' && !left.value),
    retry: paging.loadNextPage,
  }
}
