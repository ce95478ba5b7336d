import { computed, ref, shallowRef, watch } from 'vue'
import { reportErrors } from 'kit/http'
import { retryInBackground } from 'kit/loading/retryInBackground'
import { useLoad } from 'kit/loading/useLoad'
import { isAppVisible } from 'kit/pages'
import { isUserKnown, user } from 'kit/user'
import { once } from 'kit/utils/once'
import { getStorage, removeStorage, setStorage } from 'kit/utils/storage'
import { getAreaList, type PracticeArea } from '#api/areas'

/** The whole city stands among its own areas. */
export const CITY = '溯川市'

const LIST = 'practice_area_list_cache'
const CURRENT = 'practice_current_area_cache'

interface ChosenArea extends PracticeArea {
  /** The user who has chosen the area, unless it was a guest. */
  userId?: string
}

/** The areas as they were last known, until they are loaded. */
export const areaList = shallowRef<PracticeArea[]>(getStorage<PracticeArea[]>(LIST) || [])

/** Code of the area that the user has chosen, also in another window. */
export const currentAreaCode = ref('')

/** Reads the chosen area again. If another user has chosen it, the default applies from now on. */
function updateChosenArea() {
  const area = getStorage<ChosenArea>(CURRENT) || undefined
  const isOfOtherUser = isUserKnown.value && !!area?.userId && area.userId !== user.value.id
  if (isOfOtherUser) removeStorage(CURRENT)
  currentAreaCode.value = isOfOtherUser ? '' : (area?.code ?? '')
}
updateChosenArea()
watch([isAppVisible, isUserKnown, () => user.value.id], () => {
  if (isAppVisible.value) updateChosenArea()
})

const areaBy = (isMeant: (area: PracticeArea) => boolean) =>
  areaList.value.find(isMeant) ?? areaList.value[0]

/** The chosen area; the first one for who never chose. */
export const currentArea = computed(() => areaBy(({ code }) => code === currentAreaCode.value))

export const defaultArea = computed(() => areaBy(({ name }) => name === CITY))

/** By which lists name the chosen area; empty as long as none is known, and for an area without one. */
export const lesseeId = computed(() => currentArea.value?.lesseeId ?? '')

/** Whether what the whole city has is shown: also as long as no area is known. */
export const isCity = computed(() => (currentArea.value?.name || CITY) === CITY)

export function selectArea(code: string) {
  currentAreaCode.value = code
  setStorage(CURRENT, { ...currentArea.value, userId: user.value.id })
}

const load = once(async () => {
  const result = await getAreaList()
  const [file, error] = result
  if (error) throw result
  areaList.value = file.areas ?? []
  setStorage(LIST, areaList.value)
  return result
})

/** The areas, asked for once in each window; nothing when none are known. The next call tries again. */
export async function loadAreaList() {
  await reportErrors(load().catch((result: Awaited<ReturnType<typeof load>>) => result))
  return areaList.value.length ? areaList.value : undefined
}

/** Loads the areas for a page, also after an error. Pages read them from `areaList` and `currentArea`. */
export const useAreaList = () => retryInBackground(useLoad(loadAreaList))

/** Returns `lesseeId` for a request. Loads the areas first if it isn't known. */
export async function findLesseeId() {
  if (!lesseeId.value) await loadAreaList()
  return lesseeId.value
}
