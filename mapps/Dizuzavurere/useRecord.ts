import { onMounted, watch } from 'vue'
import { keepErrorListener } from 'kit/http'
import { useLoad } from 'kit/loading/useLoad'
import { usePage } from 'kit/pages'
import { user } from 'kit/user'
import { knowReader } from '#reader'

/**
 * A record that a page shows, as `useLoad` gives it. It is asked for anew in its place when the page is
 * found again, since the work is done in other windows, and from the start for another reader.
 *
 * @param dependsOn what else makes it another record
 */
export function useRecord<Data>(
  ask: () => Promise<Data | null | undefined>,
  dependsOn: () => unknown = () => '',
) {
  const question = () => `${user.value.id ?? ''} ${dependsOn()}`
  const record = useLoad(async () => {
    const asked = question()
    const goOn = keepErrorListener()
    await knowReader()
    // The host has named the reader meanwhile, and they are asked for below.
    if (asked === question()) return goOn(ask)
  })
  watch(question, record.reload)

  const { isVisible } = usePage()
  onMounted(() => watch(isVisible, (is) => is && record.refresh()))
  return record
}
