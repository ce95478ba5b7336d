import { computed } from 'vue'
import { isInHost } from 'kit/host/env'
import { withLoading } from 'kit/overlays/loadingOverlay'
import { onPageShow } from 'kit/pages'
import { toast } from 'kit/ui/toast'
import { getStorage, setStorage } from 'kit/utils/storage'
import { appAddress } from '#links/appAddress'
import { openWindow } from '#links/opening'
import { getPlace, place, type Place } from '#place'

/** Begins with a province and a town, as addresses do: names of places may hold the same signs. */
const FULL = /^[^市]+?(省|自治区)[^市]+市/

/** A place in few words: an address without its province and town. */
export function shortAddress({ name, address, provinces, area }: Partial<Place>) {
  const text = String(name || address || provinces || area || '')
  if (text === name && !FULL.test(text)) return text
  return text.replace(/^[^市]*市/, '') || text
}

const openPicker = () =>
  openWindow(`${appAddress()}/pages/chooseAddress/index?hideTopView=1&hideCloseButton=1&module=cc`)

/** Where the reader is, for a top that lets them choose another place. */
export function useAddress() {
  getPlace()
  // The picker leaves a sign for whoever is shown after it. The place itself is known by then.
  onPageShow(() => {
    if (getStorage('isChooseAddress') === 'true') setStorage('isChooseAddress', 'false')
  })

  const address = computed(() =>
    place.value ? shortAddress(place.value) || '当前位置' : '开启定位',
  )

  /** Outside the phone nobody can tell the place, but the reader can. */
  async function change() {
    if (place.value || !isInHost()) openPicker()
    else if (!(await withLoading('正在定位...', () => getPlace(true)))) toast('定位失败')
  }
  return { address, change }
}
