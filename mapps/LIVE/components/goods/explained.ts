import { computed, ref, shallowRef, watch, type Ref } from 'vue'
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
  let question = 0

  function show(offer?: Offers[Kind]) {
    question++
    explained.value = offer
    isClosed.value = false
  }

  /** Whoever comes in later, or was cut off, missed the message. */
  async function catchUp() {
    const mine = ++question
    const offer = await getFileData<Offers[Kind]>(liveStore.liveDetail!.staticData[file], true)
    if (mine !== question || !offer) return
    const isNone = !Object.keys(offer).length
    if (isNone || offer.id !== explained.value?.id) show(isNone ? undefined : offer)
  }

  watch(isOn, (is) => (is ? catchUp() : show()), { immediate: true })
  hear('connected', ({ isAgain }) => {
    if (isAgain && isOn.value) {
      catchUp()
    }
  })
  onMessage(begin, (offer) => show(offer as Offers[Kind]))
  onMessage(end, () => show())

  return { explained, isClosed }
}
