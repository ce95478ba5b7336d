import { computed, ref, shallowRef, watch, type Ref } from 'vue'
import { retryInBackground } from 'kit/loading/retryInBackground'
import { useLoad } from 'kit/loading/useLoad'
import { onMessage } from '#channel/messages'
import { hear } from '#events'
import { getFileData } from '#http'
import { liveStore } from '#liveStore'
import type { LiveJobPost, LiveProduct } from '#records'

const KINDS = {
  product: {
    isOffered: 'showShop',
    file: 'LIVE_SHOP_GOODS_EXPLAINING_DATA',
    begin: 'explain',
    end: 'explainEnd',
  },
  job: {
    isOffered: 'showJob',
    file: 'LIVE_JOB_POST_EXPLAINING_DATA',
    begin: 'explainJob',
    end: 'explainJobEnd',
  },
} as const

interface Offers {
  product: LiveProduct
  job: LiveJobPost
}

/** What the streamer explains right now. A viewer who closes it sees the next one again. */
export function useExplained<Kind extends keyof Offers>(kind: Kind) {
  const { isOffered, file, begin, end } = KINDS[kind]
  const explained: Ref<Offers[Kind] | undefined> = shallowRef()
  const isClosed = ref(false)
  const isOn = computed(() => liveStore.liveConfigData[isOffered] === 1 && !liveStore.isLocked)
  /** Whether a message has come since the file was requested, which may be older. */
  let isFileOutdated = false

  function show(offer?: Offers[Kind]) {
    explained.value = offer
    isClosed.value = false
  }

  /** Loads what viewers have missed who come later or were disconnected. Returns `null` if that isn't needed. */
  async function loadExplained() {
    if (!isOn.value || isFileOutdated) return null
    const offer = await getFileData<Offers[Kind]>(liveStore.liveDetail!.staticData[file], true)
    if (!isOn.value || isFileOutdated) return null
    if (!offer) return
    const isNone = !Object.keys(offer).length
    if (isNone || offer.id !== explained.value?.id) show(isNone ? undefined : offer)
    return offer
  }
  const { reload } = retryInBackground(useLoad(loadExplained))

  function catchUp() {
    isFileOutdated = false
    reload()
  }
  watch(isOn, (is) => (is ? catchUp() : show()))
  hear('connected', ({ isAgain }) => {
    if (isAgain && isOn.value) {
      catchUp()
    }
  })

  function handleMessage(offer?: Offers[Kind]) {
    isFileOutdated = true
    show(offer)
  }
  onMessage(begin, (offer) => handleMessage(offer as Offers[Kind]))
  onMessage(end, () => handleMessage())

  return { explained, isClosed }
}
