import { toValue, watchEffect, type MaybeRefOrGetter } from 'vue'
import { wordsOf } from '../html/markup'
import { usePage } from './pageHooks'

/** Names the window after the page while the page is the one on show. */
export function usePageTitle(title: MaybeRefOrGetter<string>) {
  const { shown } = usePage()
  watchEffect(() => {
    if (shown.value) document.title = wordsOf(toValue(title))
  })
}
