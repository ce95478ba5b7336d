import { onMounted, onUnmounted, type Ref } from 'vue'
import { onPageScroll, usePage } from 'kit/pages'
import { useResizeObserver } from 'kit/scrolling/useResizeObserver'

const SCROLL = 'decoration:page-scroll'
const BOTTOM = 'decoration:reach-bottom'
/** Pixels from the page's end that count as its end. */
const CLOSE = 16

/** Tells the blocks of the page how it scrolls; `content` is what grows. */
export function sendPageEvents(content: Ref<HTMLElement | null>) {
  const { element } = usePage()

  function tellBottom() {
    const { scrollTop, clientHeight, scrollHeight, style } = element.value!
    const isAtEnd = scrollTop + clientHeight >= scrollHeight - CLOSE
    // What a list adds above the last blocks pushes them down, or the end would stay in sight for ever.
    style.setProperty('overflow-anchor', isAtEnd ? 'none' : '')
    if (isAtEnd) document.dispatchEvent(new CustomEvent(BOTTOM))
  }
  onPageScroll((scrollTop) => {
    document.dispatchEvent(new CustomEvent(SCROLL, { detail: { scrollTop } }))
    tellBottom()
  })
  // A short page has its end in sight without any scrolling.
  useResizeObserver([content], tellBottom)
}

function hear(name: string, run: (event: Event) => unknown) {
  onMounted(() => document.addEventListener(name, run))
  onUnmounted(() => document.removeEventListener(name, run))
}

/** Follows the page's scrolling, with the pixels above the window. */
export const onDecorationScroll = (run: (scrollTop: number) => void) =>
  hear(SCROLL, (event) => run((event as CustomEvent<{ scrollTop: number }>).detail.scrollTop))

/** Runs when the page's end comes into sight; not again before what it returned is settled. */
export function onDecorationBottom(run: () => unknown) {
  let busy = false
  hear(BOTTOM, async () => {
    if (busy) return
    busy = true
    try {
      await run()
    } finally {
      busy = false
    }
  })
}
