import { onScopeDispose, watch, type Ref } from 'vue'
import { useInSight } from '#components/widgets/inSight'
import { ANOTHER_TRY } from '#parts'

/**
 * For what a gap in the network took from a block: settles when the reader comes to its place, and every few
 * seconds while they stay there.
 */
export function useAnotherTry(place: Ref<HTMLElement | null>) {
  const inSight = useInSight(place)
  const waiting: (() => void)[] = []
  let timer: number | undefined

  const go = () => inSight.value && waiting.splice(0).forEach((ask) => ask())
  watch(inSight, go)
  onScopeDispose(() => clearTimeout(timer))

  return () =>
    new Promise<void>((ask) => {
      waiting.push(ask)
      clearTimeout(timer)
      timer = window.setTimeout(go, ANOTHER_TRY)
    })
}
