import { nextTick, onScopeDispose, watch } from 'vue'
import type { LoadStatus } from './useLoad'

/** Functions that load the failed parts of the app again. */
const failedParts = new Set<() => unknown>()
let isRetryPlanned = false

/** Retries each part once, even if several others have loaded at the same time. */
async function retryFailedParts() {
  if (isRetryPlanned) return
  isRetryPlanned = true
  await nextTick() // `failedParts` may still contain parts that have just loaded
  isRetryPlanned = false
  for (const retryPart of [...failedParts]) retryPart()
}

/**
 * Connects the parts of the app that load separately. When a part loads after an error, the network is back, so
 * all other parts that have failed are loaded again, too. Otherwise, users would have to tap a retry button in
 * each of them.
 *
 * @param retry loads the part again
 */
export function retryTogether(getState: () => LoadStatus, retry: () => unknown) {
  let hasFailed = false

  function retryPart() {
    // If this succeeds, don't retry the others again. Parts that load and soon fail, such as broken videos,
    // would otherwise retry each other forever.
    hasFailed = false
    retry()
  }

  function handleState(state: LoadStatus) {
    failedParts.delete(retryPart)
    if (state === 'failed') {
      hasFailed = true
      failedParts.add(retryPart)
    } else if (state !== 'loading' && hasFailed) {
      hasFailed = false
      retryFailedParts()
    }
  }
  watch(getState, handleState, { immediate: true })
  onScopeDispose(() => failedParts.delete(retryPart), true)
}
