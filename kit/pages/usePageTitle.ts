import { toValue, watchEffect, type MaybeRefOrGetter } from 'vue'
import { toPlainText } from '../html/markup'
import { usePage } from './pageHooks'

/** Names the window after the page while the page is the one on show. */
export function usePageTitle(title: MaybeRefOrGetter<string>) {
  const { isVisible } = usePage()
  watchEffect(() => {
    if (isVisible.value) document.title = toPlainText(toValue(title))
  })
}
