import { computed, reactive, ref, watch } from 'vue'
import { isInHost } from 'kit/env'
import { ask, fromHost, insist } from 'kit/host'
import { onPageShow } from 'kit/pages'
import { requireUser, user } from 'kit/user'
import { qv } from '#host'
import { useUserStore } from '#stores/user'

interface Answer {
  isSubscribe: number
}

/** What the host says of media accounts: 0 when the reader doesn't follow one. */
const states = reactive(new Map<string, number>())
watch(
  () => user.value.id,
  () => states.clear(),
  { flush: 'sync' }, // before anybody asks for the new reader's
)

/** Runs changes that need a login, each once however often it is tapped. */
export function useReaderChange() {
  const busy = ref(false)
  async function run(change: () => unknown) {
    if (busy.value || !(await requireUser()) || busy.value) return // another tap may have been faster
    busy.value = true
    await change()
    busy.value = false
  }
  return { busy, run }
}

/**
 * Whether the reader follows a media account, which the host knows, and in a browser the server. All
 * that show the same account agree. The host hears only of a change that `tellServer`, if given, has
 * brought through.
 */
export function useFollowing(
  id: () => string,
  tellServer?: (mediaId: string, follows: boolean) => Promise<boolean>,
) {
  const { isFollowed, wantFollows, addSubscribe, delSubscribe } = useUserStore()
  const { busy, run } = useReaderChange()
  const follows = computed(() => (isInHost() ? !!states.get(id()) : isFollowed(id())))

  /** A host that doesn't answer changes nothing. */
  async function hear(account: string, answer: Promise<Answer>) {
    const told = await fromHost(answer).catch(() => undefined)
    if (told) states.set(account, told.isSubscribe)
  }

  function look(account = id()) {
    if (!account) return
    if (!isInHost()) return wantFollows()
    hear(
      account,
      insist(() =>
        ask((success) => qv.execCustomMethod('getSubscribeState', { mediaId: account, success })),
      ),
    )
  }
  onPageShow(look)
  watch([id, () => user.value.id], () => look())

  async function change(mediaId: string) {
    if (!isInHost()) return (follows.value ? delSubscribe : addSubscribe)(mediaId)
    const isSubscribe = states.get(mediaId) === 1 ? 0 : 1
    if (tellServer && !(await tellServer(mediaId, isSubscribe === 1))) return
    return hear(
      mediaId,
      ask((success) =>
        qv.execCustomMethod('updateSubscribeState', { mediaId, isSubscribe, success }),
      ),
    )
  }

  function toggle() {
    const account = id()
    if (account) return run(() => change(account))
  }

  return { follows, busy, toggle }
}
