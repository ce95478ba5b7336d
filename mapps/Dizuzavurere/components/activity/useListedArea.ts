import { computed, ref } from 'vue'
import { areaList, currentArea, useAreaList } from '#areas'

/**
 * The area whose activities a page lists: the one that its address names, until the reader chooses.
 *
 * @param named by which lists name it
 */
export function useListedArea(named: string) {
  const first = ref(named)
  const { state, refresh } = useAreaList()

  const area = computed(() =>
    first.value
      ? areaList.value.find(({ lesseeId }) => lesseeId === first.value)
      : currentArea.value,
  )
  return {
    area,
    lesseeId: computed(() => first.value || (area.value?.lesseeId ?? '')),
    state: computed(() => (first.value || areaList.value.length ? 'ready' : state.value)),
    load: refresh,
    /** From now on it is the one that the reader has chosen for all pages. */
    followReader: () => {
      first.value = ''
    },
  }
}
