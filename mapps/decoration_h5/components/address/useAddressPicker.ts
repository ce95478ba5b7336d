import { computed, shallowRef, watch } from 'vue'
import { useLoad } from 'kit/loading/useLoad'
import { withLoading } from 'kit/overlays/loadingOverlay'
import { toast } from 'kit/ui/toast'
import { onUserChange } from 'kit/user'
import { choosePlace, getPlaceAtOnce, isElsewhere, locate, place, type Position } from '#place'
import { variant } from '#variant'
import { findNear, type Address } from './addresses'

/** The place that the reader is about to use, and those around it. */
export function useAddressPicker() {
  const picked = shallowRef(place.value)
  /** Where places are looked for: a tap on one of them leaves the others as they are. */
  const around = shallowRef<Position>()
  const centre = computed(() => picked.value ?? around.value)

  const begun = getPlaceAtOnce().then((here) => {
    around.value ??= here ?? variant.city // the reader may have been faster
  })
  const {
    data: near,
    state,
    refresh,
    reload,
  } = useLoad(async () => {
    if (!around.value) await begun
    return findNear(around.value!)
  })

  // The phone may tell late where it is. Whoever has chosen something by then goes on with that.
  watch(place, (here, before) => {
    if (!here || picked.value !== before) return
    picked.value = here
    if (around.value && isElsewhere(around.value, here)) lookAround(here)
  })

  onUserChange(() => {
    picked.value = place.value
    lookAround(place.value ?? variant.city)
  })

  function pick({ latitude, longitude, name, address, id }: Address) {
    picked.value = { id, latitude, longitude, name, address, isManualSelected: true }
  }

  function lookAround(position: Position) {
    around.value = position
    reload()
  }

  function pickFound(address: Address) {
    pick(address)
    lookAround(address)
  }

  async function pickHere() {
    const here = await withLoading('正在定位...', locate)
    if (!here) return toast('定位失败')
    picked.value = here
    lookAround(here)
  }

  function confirm() {
    if (picked.value) choosePlace(picked.value, picked.value.isManualSelected)
  }

  return { picked, centre, near, state, load: refresh, pick, pickFound, pickHere, confirm }
}
