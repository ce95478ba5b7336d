import { computed, ref } from 'vue'
import { getStorage, setStorage } from 'kit/utils/storage'

/** Classes of an article's text, from the smallest on. */
const SIZES = [
  'font-smaller',
  'font-small',
  'font-normal',
  'font-large',
  'font-larger',
  'font-big',
  'font-super',
]
const NORMAL = 2
const KEY = 'newspaperFontSize'

/** The reader's text size for the articles of all papers. */
export function useTextSize() {
  const kept = getStorage<number>(KEY)
  const step = ref(kept !== '' && SIZES[kept] ? Number(kept) : NORMAL)

  function resize(by: 1 | -1) {
    step.value = Math.min(Math.max(step.value + by, 0), SIZES.length - 1)
    setStorage(KEY, step.value)
  }

  return { size: computed(() => SIZES[step.value]), resize }
}
