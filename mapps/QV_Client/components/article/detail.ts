import { computed } from 'vue'
import { flatRecordOf, type ApiResponse } from 'kit/api/responses'
import type { ResultPair } from 'kit/http'
import { useMarkedData } from './useMarkedData'

/** The content that a page shows. */
export function useDetail<Detail extends object>(
  ask: () => Promise<ResultPair<ApiResponse & Detail>>,
) {
  const { data: detail, state, refresh } = useMarkedData(() => flatRecordOf<Detail>(ask()))
  return {
    detail,
    /** `ready` also while the content is loaded for another user. */
    state: computed(() => (detail.value && state.value !== 'empty' ? 'ready' : state.value)),
    refresh,
  }
}
