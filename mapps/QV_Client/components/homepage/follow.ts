import { computed, ref } from 'vue'
import { requireUser } from 'kit/user'
import { succeeded } from '#api/answer'
import { useCircleStore } from '#stores/circle'
import { useFollowing } from '#stores/following'
import { useUserStore } from '#stores/user'

function useAccountFollow(mediaId: string) {
  const { addSubscribe2, delSubscribe2 } = useUserStore()
  return useFollowing(
    () => mediaId,
    async (id, follows) => {
      const [answer] = await (follows ? addSubscribe2 : delSubscribe2)(id)
      return succeeded(answer)
    },
  )
}

function usePersonFollow(userId: string) {
  const community = useCircleStore()
  const follows = computed(() => community.followUserList.includes(userId))
  const busy = ref(false)

  async function toggle() {
    if (busy.value || !(await requireUser()) || busy.value) return // another tap may have been faster
    busy.value = true
    await (follows.value ? community.cancelAttentionUser : community.attentionUser)(userId)
    busy.value = false
  }

  return { follows, busy, toggle }
}

/** Follows the owner of a homepage. */
export const useHomepageFollow = (id: string, isPerson: boolean) =>
  (isPerson ? usePersonFollow : useAccountFollow)(id)
