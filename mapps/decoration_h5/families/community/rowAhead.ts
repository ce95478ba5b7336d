import { ref } from 'vue'

/** Enough to fill wide windows, too. */
const STEP = 20

/** How many things of a row that scrolls sideways are drawn. More follow when the reader nears its end. */
export function useRowAhead() {
  const drawn = ref(STEP)

  function drawAhead({ currentTarget }: Event) {
    const { scrollLeft, clientWidth, scrollWidth } = currentTarget as HTMLElement
    if (scrollLeft + 3 * clientWidth > scrollWidth) drawn.value += STEP
  }
  return { drawn, drawAhead }
}
