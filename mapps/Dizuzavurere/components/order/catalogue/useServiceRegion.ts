import { onMounted, ref, watch } from 'vue'
import { waitBriefly } from 'kit/host'
import { retryInBackground } from 'kit/loading/retryInBackground'
import type { LoadStatus } from 'kit/loading/useLoad'
import { confirm } from 'kit/overlays/confirm'
import { usePage } from 'kit/pages'
import { user } from 'kit/user'
import { queryAddressList } from '#api/addresses'
import { getDefaultAddressRegion } from '#components/order/address/addresses'
import type { ChosenRegion } from '#components/region/regions'
import { openWindow } from '#links'
import { knowReader } from '#reader'

type Region = NonNullable<ReturnType<typeof getDefaultAddressRegion>>

/** All of the city. */
const NONE: Region = {
  areaText: '',
  regionFirstCode: '',
  regionSecondCode: '',
  regionThirdCode: '',
  regionLevel: 0,
}

/** The region whose services are listed: that of the reader's address, until they choose another. */
export function useServiceRegion() {
  const region = ref(NONE)
  const state = ref<LoadStatus>('loading')
  /** Whether it has been looked for, as long as that may take. */
  const isKnown = ref(false)
  /** Who has been asked for an address: once, and again only after they had one. */
  let asked: string | undefined
  let isAdding = false
  let steps = 0

  async function askForAddress(person: string) {
    asked = person
    const isAgreed = await confirm('未检索到服务地址，无法查看附近的点单服务，请手动添加', {
      title: '请您选择服务地址',
      confirmText: '新增地址',
      cancelText: '随便看看',
      isStillValid: () => user.value.id === person,
    })
    if (!isAgreed) return
    isAdding = true
    openWindow('/order-address-edit')
  }

  /** Takes the region from the user's addresses. Shows the whole city to guests, and until the addresses are loaded. */
  async function follow() {
    const step = ++steps
    const person = user.value.id
    const [answer, error] = person ? await queryAddressList() : []
    if (step !== steps) return
    state.value = error ? 'failed' : 'ready'
    region.value = getDefaultAddressRegion(answer?.list) ?? NONE
    if (!person || answer?.list?.length) asked = undefined
    else if (answer && asked !== person) askForAddress(person)
  }

  retryInBackground({ state, refresh: follow })

  const { isVisible } = usePage()
  onMounted(async () => {
    await waitBriefly(knowReader().then(follow))
    isKnown.value = true
    watch(() => user.value.id, follow)
    watch(isVisible, (is) => {
      if (!is || !isAdding) return
      isAdding = false
      follow()
    })
  })

  function choose({ text, level, region: chosen }: ChosenRegion) {
    steps++ // an address that comes late counts no more
    state.value = 'ready'
    const { regionFirstCode, regionSecondCode, regionThirdCode } = chosen
    region.value = {
      areaText: text,
      regionFirstCode,
      regionSecondCode,
      regionThirdCode,
      regionLevel: level,
    }
  }

  return { region, isKnown, choose }
}
