import { ref, watch, type Ref } from 'vue'
import { listOf } from 'kit/api/responses'
import * as member from '#api/user'
import type { UserInfo } from '#api/user'

/** The media accounts that the reader follows, as a part of the reader's store. */
export function useFollows(userInfo: Ref<UserInfo | undefined>) {
  const getReader = () => userInfo.value?.id
  const followMediaList = ref<string[]>([])
  /** The accounts of which that list tells: all once it is loaded, before only those changed here. */
  const known = ref<'all' | string[]>([])
  let isWanted = false
  /** Counts what makes a list outdated that is still on its way. */
  let turn = 0

  async function getFollowSubScribeMediaList() {
    const asked = ++turn
    const list = await listOf(member.getUserSubScribeMediaList())
    if (!list || asked !== turn) return
    followMediaList.value = list
    known.value = 'all'
  }

  function load() {
    if (isWanted && getReader()) getFollowSubScribeMediaList()
  }

  watch(
    getReader,
    (reader) => {
      turn++
      followMediaList.value = []
      known.value = reader ? [] : 'all' // nobody follows nothing
      load()
    },
    { flush: 'sync' },
  )

  /** Takes in whether the reader follows an account by now. */
  function noteFollow(mediaId: string, follows: boolean) {
    const others = followMediaList.value.filter((id) => id !== mediaId)
    followMediaList.value = follows ? [...others, mediaId] : others
    turn++
    if (known.value !== 'all') {
      known.value = [...known.value, mediaId]
      load()
    }
  }

  /** Follows an account, or no longer, once the server has agreed. */
  async function change(send: typeof member.addSubscribe, mediaId: string, follows: boolean) {
    const reader = getReader()
    const [answer] = await send(mediaId)
    if (answer && reader === getReader()) noteFollow(mediaId, follows)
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
