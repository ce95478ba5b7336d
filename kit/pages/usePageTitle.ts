import { toValue, watchEffect, type MaybeRefOrGetter } from 'vue'
import { toPlainText } from '../html/markup'
import { usePage } from './pageHooks'

/** Sets the title of the window while the page is visible. HTML tags in `title` are removed. */
export function usePageTitle(title: MaybeRefOrGetter<string>) {
  const { isVisible } = usePage()
  watchEffect(() => {
    if (isVisible.value) document.title = toPlainText(toValue(title))
  })
}
