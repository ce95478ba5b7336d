import { onMounted, ref } from 'vue'
import { usePage } from 'kit/pages'
import { onDecorationScroll } from '#pageEvents'

/** Pixels of the page that lie above the window. */
export function useScrollTop() {
  const { element } = usePage()
  const scrollTop = ref(0)
  onMounted(() => {
    scrollTop.value = element.value?.scrollTop ?? 0
  })
  onDecorationScroll((top) => {
    scrollTop.value = top
  })
  return scrollTop
}
