import {
  defineAsyncComponent,
  shallowRef,
  watch,
  type AsyncComponentLoader,
  type Component,
} from 'vue'
import { hasPendingRequests } from '../http'

/**
 * Milliseconds after which the first screen counts as rendered in any case: requests may hang, and hidden
 * windows render no frames.
 */
const MAX_DELAY = 1500
/** The first screen counts as rendered after more than this number of frames without pending requests. */
const IDLE_FRAMES = 3

/**
 * Whether the text of the first screen has been rendered. Content that is less urgent, such as images,
 * should load only after that.
 */
export const isTextRendered = shallowRef(false)
const timer = setTimeout(setTextRendered, MAX_DELAY)
function setTextRendered() {
  clearTimeout(timer)
  isTextRendered.value = true
}

function checkNextFrame(idleFrames: number) {
  if (isTextRendered.value) return
  if (idleFrames > IDLE_FRAMES) {
    setTextRendered()
    return
  }
  requestAnimationFrame(() =>
    setTimeout(() => checkNextFrame(hasPendingRequests() ? 0 : idleFrames + 1)),
  )
}
checkNextFrame(0)

/**
 * Returns the URL of an image, or `undefined` until the text of the first screen has been rendered. This
 * order matters on slow phones, where decoding a dozen images takes as long as rendering the whole page.
 * The build adds this function to each `:src` of an `<img>` in templates.
 */
export const deferUrl = (url?: string) => (isTextRendered.value ? url : undefined)

const textRendered = new Promise<void>((resolve) => {
  watch(isTextRendered, (isRendered) => isRendered && resolve(), { immediate: true })
})

/** Milliseconds after which a component that failed to load is loaded again. */
const RETRY_DELAY = 5000

/**
 * Defines an async component that isn't needed for the first screen. Its code loads when the component is
 * first rendered, but not before the text of the first screen has been rendered.
 *
 * Render sheets and dialogs also while they are closed, without `v-if`: their code then loads early, and they
 * open even if the phone has lost its connection by then.
 *
 * @example
 * const ShareSheet = defineDeferredComponent(() => import('./ShareSheet.vue'))
 * // <ShareSheet v-model:show="isSharing" />
 */
export const defineDeferredComponent = <Part extends Component>(load: AsyncComponentLoader<Part>) =>
  defineAsyncComponent({
    loader: () => textRendered.then(load),
    onError: (_error, retry) => setTimeout(retry, RETRY_DELAY),
  })
