import { computed } from 'vue'
import { adviceDetails } from '#api/advice'
import { doAdviceLike } from '#api/comments'
import { useMark, useMarkedRecords } from '#marks'
import { useRecord } from '#record'

/** The advice that a page is about, and the reader's like of it. */
export function useAdvice(id: string) {
  const { data, state, load, reload, absence } = useRecord(
    () => adviceDetails(id),
    '建言不存在或已删除',
  )

  /** Another reader may not see it, and likes other things. Until that is known the page stays. */
  const renew = useMarkedRecords(reload, () => data.value)
  const stand = computed(() => (state.value === 'loading' && data.value ? 'ready' : state.value))

  const { toggle } = useMark({
    thing: () => data.value!,
    isMarked: ({ isLiked }) => !!isLiked,
    send: () => doAdviceLike(1, id),
    changed(liked, isLiked, { data: likes }) {
      liked.isLiked = isLiked
      liked.likeQuantity = likes ?? liked.likeQuantity
    },
    renew,
  })

  return { advice: data, state: stand, load, absence, toggleLike: toggle }
}
