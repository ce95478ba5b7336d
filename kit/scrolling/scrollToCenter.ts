/** Scrolls a horizontal row so that `item` is in the middle. */
export function scrollToCenter(
  row: HTMLElement,
  item?: HTMLElement | null,
  behavior?: ScrollBehavior,
) {
  if (!item) return
  row.scrollTo({ left: item.offsetLeft - (row.clientWidth - item.offsetWidth) / 2, behavior })
}
