import { computed, ref } from 'vue'
import { useLoad } from 'kit/load'
import { adviceDetails } from '#api/advice'
import { recordOf } from '#api/answer'
import { doAdviceLike } from '#api/comments'
import { useMark, useMarkedRecords } from '#marks'

/**
 * The advice that a page is about, and the reader's like of it. Where the server has none to show,
 * `absence` is what it says of that.
 */
export function useAdvice(id: string) {
  const absence = ref('')
  const { data, state, load, reload } = useLoad(async () => {
    const asked = adviceDetails(id)
    const [, error] = await asked
    absence.value = error?.msg || '建言不存在或已删除'
    return error?.msg ? null : recordOf(asked)
  })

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
