import { watch, type Ref } from 'vue'
import { flatRecordOf } from 'kit/api/responses'
import { useLoad } from 'kit/loading/useLoad'
import { useNewspaperStore } from '#stores/newspaper'

/** The issue that a paper published on a day. */
export function useIssue(code: string, date: Ref<string>) {
  const { data: issue, ...loading } = useLoad(async () => {
    const found = await flatRecordOf(useNewspaperStore().getPeriodInfo(code, date.value))
    // A day without an issue may be a success without pages.
    return found && (found.editionList?.length ? found : null)
  })
  watch(date, loading.reload)
  return { issue, ...loading }
}
