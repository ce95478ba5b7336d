/*
 * Puts one follow control over two kinds of homepage owner. Media accounts go through useFollowing
 * with the user store's calls, while a person's state is read from followUserList in the circle
 * store.
 */
import { computed } from 'vue'
import { succeeded } from '#api/answer'
import { useCircleStore } from '#stores/circle'
import { useFollowing, useReaderChange } from '#stores/following'
import { useUserStore } from '#stores/user'

function useAccountFollow(mediaId: string) {
  const { addSubscribe2, delSubscribe2 } = useUserStore()
  return useFollowing(
    () => mediaId,
    async (id, follows) => {
      // The wanted state picks the call: true subscribes, false unsubscribes.
      const [answer] = await (follows ? addSubscribe2 : delSubscribe2)(id)
      return succeeded(answer)
    },
  )
}

function usePersonFollow(userId: string) {
  const community = useCircleStore()
  const follows = computed(() => community.followUserList.includes(userId))
  const { busy, run } = useReaderChange()
  // follows is read when the change runs, not at setup, so each toggle goes by the current list.
  const change = () =>
    (follows.value ? community.cancelAttentionUser : community.attentionUser)(userId)
  return { follows, busy, toggle: () => run(change) }
}

/** Follows the owner of a homepage. */
export const useHomepageFollow = (id: string, isPerson: boolean) =>
  (isPerson ? usePersonFollow : useAccountFollow)(id)
