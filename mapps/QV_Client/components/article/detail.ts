import { watch } from 'vue'
import { flatRecordOf, type ApiResponse } from 'kit/api/responses'
import type { ResultPair } from 'kit/http'
import { useLoad } from 'kit/loading/useLoad'
import { user } from 'kit/user'

/** The content that a page shows. */
export function useDetail<Detail extends object>(
  ask: () => Promise<ResultPair<ApiResponse & Detail>>,
) {
  const { data: detail, ...loading } = useLoad(() => flatRecordOf<Detail>(ask()))
  // It also says what the reader did with the content, and that changes with a login.
  watch(() => user.value.id, loading.refresh)
  return { detail, ...loading }
}
