import { isUserKnown, user } from 'kit/user'
import { removeStorage } from 'kit/utils/storage'
import type { ServiceRegion } from '#api/orders'
import { readStored, store } from '#stored'

const DRAFT = 'practice_order_create_area_draft'
const RESULT = 'practice_order_create_area_result'

/** The regions that somebody has chosen for a service, on a page of their own. */
export interface AreaRangeResult {
  areaText: string
  /** The regions, as JSON. */
  areaJson: string
  regionList: ServiceRegion[]
}

/** What that page begins with. */
export const readCreateAreaDraft = () => readStored<AreaRangeResult>(DRAFT)

/** Leaves what was chosen for the form's window. */
export const saveCreateAreaResult = (result: AreaRangeResult) =>
  store(RESULT, { ...result, userId: user.value.id })

/** Returns the regions that the user has chosen, and removes them from the storage. */
export function takeCreateAreaResult(): AreaRangeResult | undefined {
  const stored = readStored<AreaRangeResult & { userId?: string }>(RESULT)
  removeStorage(RESULT)
  if (!stored) return
  const { userId, ...result } = stored
  const isOfOtherUser = isUserKnown.value && userId !== user.value.id
  return isOfOtherUser ? undefined : result
}
