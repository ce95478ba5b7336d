import { ref, watch, type Ref } from 'vue'
import { listOf } from 'kit/api/responses'
import { retryInBackground } from 'kit/loading/retryInBackground'
import { useLoad } from 'kit/loading/useLoad'
import * as member from '#api/user'

/**
 * The media accounts that the user follows, as a part of the user's store.
 *
 * @param userId '' for a guest
 */
export function useFollows(userId: Ref<string>) {
  const followMediaList = ref<string[]>([])
  /**
   * The accounts for which that list counts instead of what their records say. At first only those that the
   * user has followed or unfollowed here. All once the list is loaded, and also after a change of user, as the
   * records were loaded for the previous one.
   */
  const known = ref<'all' | string[]>([])
  let isLoaded = false
  let isWanted = false
  /** Counts what makes a list outdated that is still on its way. */
  let turn = 0

  /** Returns `undefined` if the request fails. */
  async function getFollowSubScribeMediaList() {
    const asked = ++turn
    const list = await listOf(member.getUserSubScribeMediaList())
    if (!list || asked !== turn) return list
    followMediaList.value = list
    known.value = 'all'
    isLoaded = true
    return list
  }

  const { reload: load } = retryInBackground(
    useLoad(async () => (isWanted && userId.value ? getFollowSubScribeMediaList() : null)),
  )

  watch(
    userId,
    () => {
      turn++
      followMediaList.value = []
      known.value = 'all'
      isLoaded = false
      load()
    },
    { flush: 'sync' },
  )

  /** Takes in whether the reader follows an account by now. */
  function noteFollow(mediaId: string, follows: boolean) {
    const others = followMediaList.value.filter((id) => id !== mediaId)
    followMediaList.value = follows ? [...others, mediaId] : others
    turn++
    if (isLoaded) return
    if (known.value !== 'all') known.value = [...known.value, mediaId]
    load()
  }

  /** Follows an account, or no longer, once the server has agreed. */
  async function change(send: typeof member.addSubscribe, mediaId: string, follows: boolean) {
    const reader = userId.value
    const [answer] = await send(mediaId)
    if (answer && reader === userId.value) noteFollow(mediaId, follows)
    return answer
  }

  return {
    /** Their ids. */
    followMediaList,
    getFollowSubScribeMediaList,
    noteFollow,
    /** For who shows whom the reader follows: the list is loaded once, and anew for another reader. */
    wantFollows() {
      if (isWanted) return
      isWanted = true
      load()
    },
    /** Whether the reader follows an account; `isSubScribe` is what a record says of it. */
    isFollowed: (mediaId: string, isSubScribe?: number) =>
      known.value === 'all' || known.value.includes(mediaId)
        ? followMediaList.value.includes(mediaId)
        : !!isSubScribe,
    addSubscribe: (mediaId: string) => change(member.addSubscribe, mediaId, true),
    delSubscribe: (mediaId: string) => change(member.delSubscribe, mediaId, false),
  }
}
