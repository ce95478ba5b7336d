/*
 * Tells through a ref whether the element meets the viewport, watching from mounting until
 * unmounting.
 */
import { onBeforeUnmount, onMounted, ref, type Ref } from 'vue'

/** Whether any of an element is on the screen. */
export function useInSight(element: Ref<HTMLElement | null>) {
  const inSight = ref(!('IntersectionObserver' in window))
  let observer: IntersectionObserver | undefined
  onMounted(() => {
    if (inSight.value) return
    observer = new IntersectionObserver((entries) => {
      // Entries queue up oldest first, so the last one holds the present state.
      inSight.value = entries[entries.length - 1]!.isIntersecting
    })
    observer.observe(element.value!)
  })
  onBeforeUnmount(() => observer?.disconnect())
  return inSight
}
