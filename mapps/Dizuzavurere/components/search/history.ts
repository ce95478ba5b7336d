import { ref } from 'vue'
import { readStored, store } from '#stored'

const HISTORY = 'civilization_search_history_shared'
const MOST = 10

function read(): string[] {
  const kept = readStored<unknown>(HISTORY)
  return Array.isArray(kept) ? kept.map((words) => String(words).trim()).filter(Boolean) : []
}

/** What the reader has searched for, whatever it was, the latest first. */
export function useSearchHistory() {
  const history = ref(read())

  function keep(words: string[]) {
    history.value = words
    store(HISTORY, words)
  }

  return {
    history,
    // Other windows may have added to it meanwhile.
    remember: (keyword: string) =>
      keep([keyword, ...read().filter((words) => words !== keyword)].slice(0, MOST)),
    forget: () => keep([]),
  }
}
