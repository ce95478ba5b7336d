import { watch, type Ref } from 'vue'
import { useLoad } from 'kit/load'
import { succeeded } from '#api/answer'
import { useNewspaperStore } from '#stores/newspaper'

/** The issue that a paper published on a day. */
export function useIssue(code: string, date: Ref<string>) {
  const { data: issue, ...loading } = useLoad(async () => {
    const [answer] = await useNewspaperStore().getPeriodInfo(code, date.value)
    if (answer?.editionList?.length) return answer
    // A day without an issue is a success without pages, or a "404".
    return succeeded(answer) || String(answer?.status) === '404' ? null : undefined
  })
  watch(date, loading.reload)
  return { issue, ...loading }
}
