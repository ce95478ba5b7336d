import { reactive, watch } from 'vue'
import { listOf } from 'kit/api/responses'
import { promisify, withHostTimeout, retryIfSilent } from 'kit/host'
import { isInHost } from 'kit/host/env'
import type { ResultPair } from 'kit/http'
import { HOST_NOT_RESPONDING } from 'kit/http/errorMessages'
import { onPageShow } from 'kit/pages'
import { useOptimisticToggle } from 'kit/submission/useOptimisticToggle'
import { user } from 'kit/user'
import { addSubscribe, delSubscribe, getUserSubScribeMediaList } from '#api/user'
import { qv } from '#host'
import { useUserStore } from '#stores/user'

const tellServer = (mediaId: string, follows: boolean) =>
  (follows ? addSubscribe : delSubscribe)(mediaId)

/** Whether the reader follows a media account, by the server's list and what a record says of it. */
export function useSubscription(id: () => string, isSubScribe?: () => number | undefined) {
  const { isFollowed, noteFollow, wantFollows } = useUserStore()
  wantFollows()
  return useOptimisticToggle({
    key: () => `follow account ${id()}`,
    isOn: () => isFollowed(id(), isSubScribe?.()),
    save: (follows) => tellServer(id(), follows),
    fetchState: async () => (await listOf(getUserSubScribeMediaList()))?.includes(id()),
    updateRecord: (follows) => noteFollow(id(), follows),
  })
}

interface Told {
  isSubscribe: number
}

/** What the host says of media accounts: 0 when the reader doesn't follow one. */
const states = reactive(new Map<string, number>())
watch(
  () => user.value.id,
  () => states.clear(),
  { flush: 'sync' }, // before anybody asks for the new reader's
)

const askHost = (method: string, parameters: object) =>
  promisify<Told>((success) => qv.execCustomMethod(method, { ...parameters, success }))

async function tellHost(mediaId: string, isSubscribe: number): Promise<ResultPair<Told>> {
  try {
    const told = await withHostTimeout(askHost('updateSubscribeState', { mediaId, isSubscribe }))
    return [told, undefined]
  } catch {
    return [undefined, { msg: HOST_NOT_RESPONDING }]
  }
}

/** The same by what the host knows. */
function useHostFollowing(id: () => string, tellsServer: boolean) {
  async function look() {
    const mediaId = id()
    const state = retryIfSilent(() => askHost('getSubscribeState', { mediaId }))
    const told = mediaId ? await withHostTimeout(state).catch(() => undefined) : undefined
    if (!told) return
    states.set(mediaId, told.isSubscribe)
    return !!told.isSubscribe
  }
  onPageShow(look)
  watch([id, () => user.value.id], look)

  return useOptimisticToggle<Told>({
    key: () => `follow account ${id()}`,
    isOn: () => !!states.get(id()),
    fetchState: look,
    async save(follows) {
      const mediaId = id()
      // What is more than 1 becomes 1 before it can end.
      const isSubscribe = follows || Number(states.get(mediaId)) > 1 ? 1 : 0
      const [, error] = tellsServer ? await tellServer(mediaId, !!isSubscribe) : []
      return error ? [undefined, error] : tellHost(mediaId, isSubscribe)
    },
    updateRecord: (follows, _count, told) => states.set(id(), told?.isSubscribe ?? Number(follows)),
  })
}

/**
 * Whether the reader follows a media account, which the host knows, and in a browser the server.
 *
 * @param tellsServer the host hears only of a change that the page has brought through with the server
 */
export const useFollowing = (id: () => string, tellsServer = false) =>
  isInHost() ? useHostFollowing(id, tellsServer) : useSubscription(id)
