import {
  defineAsyncComponent,
  shallowRef,
  watch,
  type AsyncComponentLoader,
  type Component,
} from 'vue'
import { hasPendingRequests } from '../http'

/** Milliseconds that pictures wait at most: a server may hang, and a hidden window draws no frames. */
const PATIENCE = 1500
/** Frames without an open question, after which the texts of the first screen are drawn. */
const QUIET = 3

/** Whether the window's first texts are drawn. What nobody sees yet may wait for it. */
export const isTextRendered = shallowRef(false)
const end = setTimeout(draw, PATIENCE)
function draw() {
  clearTimeout(end)
  isTextRendered.value = true
}

function follow(quiet: number) {
  if (isTextRendered.value) return
  if (quiet > QUIET) return draw()
  requestAnimationFrame(() => setTimeout(() => follow(hasPendingRequests() ? 0 : quiet + 1)))
}
follow(0)

/**
 * The address of a picture, but not before the window's first texts are drawn: to read a dozen drawings
 * takes a slow phone as long as to draw the whole page. `textFirst` puts it around every picture's.
 */
export const deferUrl = (address?: string) => (isTextRendered.value ? address : undefined)

const textsDrawn = new Promise<void>((done) => {
  watch(isTextRendered, (are) => are && done(), { immediate: true })
})

/** Milliseconds until code that didn't arrive is asked for again. */
const ANOTHER_TRY = 5000

/**
 * A part that the first texts don't wait for. Its code comes right after them, also that of what only a
 * tap opens: by then the network may have gone.
 */
export const deferredComponent = <Part extends Component>(load: AsyncComponentLoader<Part>) =>
  defineAsyncComponent({
    loader: () => textsDrawn.then(load),
    onError: (_error, retry) => setTimeout(retry, ANOTHER_TRY),
  })
