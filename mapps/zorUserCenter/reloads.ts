import { computed, onScopeDispose, ref, shallowReactive, watch, type Ref } from 'vue'
import { waitBriefly } from 'kit/host'
import { reportErrors, type HttpError, type ResultPair } from 'kit/http'
import { retryInBackground } from 'kit/loading/retryInBackground'
import { useLoad, type LoadStatus } from 'kit/loading/useLoad'
import { onPageShow } from 'kit/pages'
import { isUserKnown, user } from 'kit/user'
import { getChannelInfo } from '#api/channels'
import { refreshReader } from '#reader'
import { cloud, isInReview, loadSettings } from '#settings'

/** How often the tab has loaded what it shows. */
const loads = ref(0)

const toResultPair = (error?: HttpError): ResultPair<true> =>
  error ? [undefined, error] : [true, undefined]

/**
 * Calls `load` when the tab loads its data: as soon as the user is known and whether an app store reviews the app,
 * and again each time the tab is shown.
 *
 * @param load may return an error. It is then called again, as `retryInBackground` describes.
 */
export function onReload(load: () => Promise<HttpError | undefined>) {
  const state = ref<LoadStatus>('loading')
  async function run() {
    // `retryInBackground` has to know the error, also that of a request after an `await` in `load`.
    const [, error] = await reportErrors(load().then(toResultPair))
    state.value = error && !error.isPermanent ? 'failed' : 'ready'
  }
  watch(loads, (count) => count && run(), { immediate: true })
  retryInBackground({ state, refresh: run })
}

/** Waits a second at most: the first load can't wait for a host that may never answer. */
const soon = (work: Promise<unknown>) =>
  Promise.race([work, new Promise((over) => setTimeout(over, 1000))])

const userKnown = () =>
  new Promise<void>((known) => {
    watch(isUserKnown, (is) => is && known(), { immediate: true })
  })

/** What all loads depend on. */
const basis = () => [user.value.id, isInReview.value, ...Object.values(cloud.value)].join()

/** For the tab itself: has its parts load when it's time to. */
export function followShows() {
  let isFirst = true
  let pending = 0
  let loadedOn: string | undefined

  function reload() {
    loadedOn = basis()
    loads.value++
  }

  onPageShow(async () => {
    const who = isFirst ? soon(userKnown()) : waitBriefly(refreshReader()).catch(() => {})
    isFirst = false
    pending++
    await Promise.all([who, soon(loadSettings())])
    if (!--pending) reload()
  })

  // The host may tell later than anybody waits for.
  watch(basis, (now) => {
    if (!pending && loadedOn !== undefined && now !== loadedOn) reload()
  })
}

/**
 * Loads data at once, and again each time the tab is shown. After an error, also loads it again as
 * `retryInBackground` describes.
 */
export function useReloaded<Data>(ask: () => Promise<Data | null | undefined>) {
  const { data, state, refresh } = retryInBackground(useLoad(ask))
  watch(loads, (count) => count > 1 && refresh())
  return { data, state }
}

/** How the sections stand that the tab has now. */
const sections = shallowReactive(new Set<Ref<LoadStatus>>())

/** How they stand together: ready when nothing is missing any more. */
export const sectionsState = computed<LoadStatus>(() => {
  const states = Array.from(sections, (state) => state.value)
  return states.includes('failed') ? 'failed' : states.includes('loading') ? 'loading' : 'ready'
})

/** Another try: where a section is missing, the figures and the calendar mostly are, too. */
export function loadAgain() {
  loads.value++
}

/**
 * Loads a published section of the tab, like `useReloaded`. Returns it only when the user is known, because some
 * items are hidden from some users.
 */
export function useSection(alias: string) {
  const { data, state } = useReloaded(async () => (await getChannelInfo(alias))[0])
  const known = computed<LoadStatus>(() => (loads.value ? state.value : 'loading'))
  sections.add(known)
  onScopeDispose(() => sections.delete(known))
  return { section: computed(() => (loads.value ? data.value : undefined)) }
}
