import { ref, watch } from 'vue'
import { isInHost } from 'kit/host/env'
import { isUserKnown, user } from 'kit/user'
import { readStored, store } from '#stored'

const HISTORY = 'civilization_search_history_shared'
const MOST = 10

/** Each user has a history of their own. Guests share one. */
const keyOfUser = () => [HISTORY, user.value.id].filter(Boolean).join('_')

function read(): string[] {
  const kept = readStored<unknown>(keyOfUser())
  return Array.isArray(kept) ? kept.map((words) => String(words).trim()).filter(Boolean) : []
}

/** Returns what the user has searched for in all lists, newest first. */
export function useSearchHistory() {
  const history = ref(read())
  watch(
    () => user.value.id,
    () => {
      history.value = read()
    },
  )

  function keep(words: string[]) {
    history.value = words
    // Until the host app has named the user, the words would be stored for all guests.
    if (isUserKnown.value || !isInHost()) store(keyOfUser(), words)
  }

  return {
    history,
    // Other windows may have added to it meanwhile.
    remember: (keyword: string) =>
      keep([keyword, ...read().filter((words) => words !== keyword)].slice(0, MOST)),
    forget: () => keep([]),
  }
}
