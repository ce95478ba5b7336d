import { computed, reactive, shallowReactive, watch } from 'vue'
import type { ResultPair } from '../http'
import { ACTION_FAILED } from '../http/errorMessages'
import { toast } from '../ui/toast'
import { requireUser, user } from '../user'
import { deliver } from './deliver'

export interface ToggleOptions<Data> {
  /**
   * Identifies the action and its target, e.g. `like post 17`. Buttons with the same key share their
   * state.
   */
  key: () => string
  /** Whether the toggle is on, according to the loaded record. */
  isOn: () => boolean
  /** Number of users who have switched the toggle on, according to the loaded record. */
  count?: () => number | string | undefined
  /** Sends the new state to the server. */
  save: (isOn: boolean) => Promise<ResultPair<Data>>
  /**
   * Loads the state from the server. Called after a guest has logged in, and when a response was lost. Return
   * `undefined` if the request fails.
   */
  fetchState?: () => Promise<boolean | undefined>
  /**
   * Writes the new state and count into the record. `response` is the response to `save`, if there was one.
   * Without this callback, the new state is kept in memory for all buttons with the same `key`. Leave it out
   * if many pages load the record separately.
   */
  updateRecord?: (isOn: boolean, count: number, response?: Data) => unknown
  /** Text of a confirmation dialog that is shown before the toggle is switched off. */
  confirmOffMessage?: string
  /** Toast after a success. */
  successMessage?: (isOn: boolean) => string
  /** Toast after an error for which the server sent no message. */
  errorMessage?: (isOn: boolean) => string
  /** Runs before a change; a falsy result cancels it. By default, asks guests to log in. */
  requireAccess?: () => Promise<unknown>
}

// The keys in these collections start with the user's id.

/**
 * States that users have chosen. Each overrides the state in the loaded record until `updateRecord` has
 * changed the record, or permanently if there is no `updateRecord`.
 */
const chosenStates = reactive(new Map<string, boolean>())
const savingKeys = reactive(new Set<string>())
/**
 * Result of the last save for each key. Each result is a new object, so that watchers also run if there is no
 * response.
 */
const results = shallowReactive(new Map<string, { response?: unknown }>())

/** Milliseconds in which a second tap is ignored: many users tap everything twice. */
const DOUBLE_TAP_PERIOD = 300
let lastTap = { key: '', time: -Infinity }

function isDoubleTap(key: string) {
  const previous = lastTap
  lastTap = { key, time: performance.now() }
  return key === previous.key && lastTap.time - previous.time < DOUBLE_TAP_PERIOD
}

/** Loads the code of the dialog only when it is needed, to keep the first screen small. */
async function confirmLazily(message: string) {
  const module = await import('../overlays/confirm').catch(() => {
    toast(ACTION_FAILED)
  })
  return module?.confirm(message)
}

/**
 * State of a button that switches something on or off for the user: like, follow, join, book. The state
 * changes at once, and changes back if it can't be saved. If a guest has to log in first, it changes after
 * the login.
 *
 * @example
 * const { isOn, count, toggle } = useOptimisticToggle({
 *   key: () => `like post ${post.id}`,
 *   isOn: () => post.isLiked,
 *   count: () => post.likeCount,
 *   save: (isLiked) => (isLiked ? addLike(post.id) : removeLike(post.id)),
 *   updateRecord: (isLiked, likeCount) => Object.assign(post, { isLiked, likeCount }),
 * })
 */
export function useOptimisticToggle<Data>(options: ToggleOptions<Data>) {
  const { fetchState, updateRecord, confirmOffMessage, requireAccess = requireUser } = options
  const userKey = computed(() => `${user.value.id ?? ''} ${options.key()}`)
  const isOn = computed(() => chosenStates.get(userKey.value) ?? options.isOn())
  const isSaving = computed(() => savingKeys.has(userKey.value))
  const recordedCount = () => Number(options.count?.()) || 0
  const count = computed(() =>
    Math.max(recordedCount() + Number(isOn.value) - Number(options.isOn()), 0),
  )

  /** Arguments for the next call of `updateRecord`. */
  let pendingUpdate: [isOn: boolean, count: number, response?: Data] | undefined
  function prepareUpdate(result = results.get(userKey.value)) {
    const isChanged = result && isOn.value !== options.isOn()
    pendingUpdate = isChanged ? [isOn.value, count.value, result.response as Data] : undefined
  }
  function applyUpdate() {
    const update = pendingUpdate
    pendingUpdate = undefined
    if (update) updateRecord?.(...update)
  }
  // Several buttons can have the same key, each with its own record of the same post. These records may share
  // data, so all buttons compute the new count first, and only then update their records.
  watch(() => results.get(userKey.value), prepareUpdate, { flush: 'sync' })
  watch(
    isSaving,
    (isStillSaving) => {
      if (!isStillSaving) applyUpdate()
    },
    { flush: 'sync' },
  )

  /**
   * Loads and returns the state of a user who has just logged in, because the record was loaded for a guest.
   */
  async function fetchOwnState() {
    const state = await fetchState?.()
    if (state === undefined || state === options.isOn()) return isOn.value
    if (updateRecord) updateRecord(state, recordedCount())
    else chosenStates.set(userKey.value, state)
    return state
  }

  /**
   * Saves a state. If the response to an earlier attempt was lost, loads the current state first: many
   * services only have an endpoint that reverses the state, so a second request would undo the first.
   */
  async function saveState(key: string, state: boolean): Promise<ResultPair<Data | undefined>> {
    let response: Data | undefined
    const [, error] = (await deliver<Data>(`${key} ${state}`, {
      async send() {
        const result = await options.save(state)
        response = result[0]
        return result
      },
      wasReceived:
        fetchState &&
        (async () => {
          const current = await fetchState()
          return current === undefined ? undefined : current === state
        }),
    }))!
    return error ? [undefined, error] : [response, undefined]
  }

  /**
   * Saves the chosen state, and saves again if the user changes it in the meantime. Returns an error message
   * if that fails.
   */
  async function saveLatest(key: string) {
    let savedState = !chosenStates.get(key)
    let response: Data | undefined
    let errorText: string | undefined
    savingKeys.add(key)
    while (errorText === undefined && chosenStates.get(key) !== savedState) {
      const state = !savedState
      const [newResponse, error] = await saveState(key, state)
      if (error) {
        errorText = error.msg || options.errorMessage?.(state) || ACTION_FAILED
      } else {
        response = newResponse
        savedState = state
      }
    }
    chosenStates.set(key, savedState)
    results.set(key, { response })
    if (key === userKey.value) prepareUpdate() // needed if the button was unmounted, which stops its watchers
    savingKeys.delete(key)
    applyUpdate()
    return errorText
  }

  async function toggle() {
    const newState = !isOn.value
    if (isDoubleTap(userKey.value)) return
    const wasGuest = !user.value.id
    if (!(await requireAccess())) return
    const currentState = wasGuest && user.value.id ? await fetchOwnState() : isOn.value
    if (currentState === newState) return
    if (!newState && confirmOffMessage && !(await confirmLazily(confirmOffMessage))) return

    const key = userKey.value
    chosenStates.set(key, newState)
    if (savingKeys.has(key)) return // the running `saveLatest` saves this state, too
    const errorText = await saveLatest(key)
    if (key !== userKey.value) return // another user, or another record
    const finalState = isOn.value // once the chosen state is deleted, `isOn` depends on the record
    if (updateRecord) chosenStates.delete(key)
    if (errorText) toast(errorText)
    else if (options.successMessage) toast(options.successMessage(finalState))
  }

  return {
    /** Includes a change that is still being saved. */
    isOn,
    isSaving,
    /** Includes a change that is still being saved. */
    count,
    toggle,
  }
}
