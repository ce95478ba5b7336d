import { computed, shallowRef } from 'vue'
import { useLoad } from 'kit/load'
import { toast } from 'kit/toast'
import { choosePlace, getPlace, locate, place, type Position } from '#place'
import { variant } from '#variant'
import { findNear, type Address } from './addresses'

/** The place that the reader is about to use, and those around it. */
export function useAddressPicker() {
  const picked = shallowRef(place.value)
  /** Where places are looked for: a tap on one of them leaves the others as they are. */
  const around = shallowRef<Position>()
  const centre = computed(() => picked.value ?? around.value)

  const begun = getPlace().then((here = place.value) => {
    if (around.value) return // the reader was faster
    picked.value = here
    around.value = here ?? variant.city
  })
  const {
    data: near,
    state,
    load,
    reload,
  } = useLoad(async () => {
    if (!around.value) await begun
    return findNear(around.value!)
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
    const before = picked.value
    const here = await locate()
    if (picked.value !== before) return // the reader went on
    if (!here) return toast('定位失败')
    picked.value = here
    lookAround(here)
  }

  function confirm() {
    if (picked.value) choosePlace(picked.value, picked.value.isManualSelected)
  }

  return { picked, centre, near, state, load, pick, pickFound, pickHere, confirm }
}
