import { computed } from 'vue'
import { useRecord } from 'kit/api/useRecord'
import { useOptimisticToggle } from 'kit/submission/useOptimisticToggle'
import { onAppEvent } from 'kit/utils/appEvents'
import { adviceDetails } from '#api/advice'
import { doAdviceLike } from '#api/comments'

/** The advice that a page is about, and the reader's like of it. */
export function useAdvice(id: string) {
  const {
    data: advice,
    state,
    refresh,
    reload,
    reloadForNewUser,
    emptyText,
  } = useRecord(() => adviceDetails(id), '建言不存在或已删除')

  /** Another reader likes other things; until that is known the page stays, if everybody may see it. */
  onAppEvent('userChange', () => (advice.value?.reviewStatus === 1 ? reload() : reloadForNewUser()))
  const stand = computed(() => (state.value === 'loading' && advice.value ? 'ready' : state.value))

  const {
    isOn,
    count: number,
    toggle,
  } = useOptimisticToggle({
    key: () => `like advice ${id}`,
    isOn: () => !!advice.value?.isLiked,
    count: () => advice.value?.likeQuantity,
    save: () => doAdviceLike(1, id),
    async fetchState() {
      const former = advice.value
      await refresh()
      return advice.value === former ? undefined : !!advice.value!.isLiked
    },
    updateRecord: (isLiked, count, told) =>
      advice.value && Object.assign(advice.value, { isLiked, likeQuantity: told?.data ?? count }),
  })

  return {
    advice,
    state: stand,
    load: refresh,
    absence: emptyText,
    likes: isOn,
    likeNum: number,
    toggleLike: toggle,
  }
}
