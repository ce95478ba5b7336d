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
export const saveCreateAreaResult = (result: AreaRangeResult) => store(RESULT, result)

/** Takes it, once. */
export function takeCreateAreaResult() {
  const result = readStored<AreaRangeResult>(RESULT)
  removeStorage(RESULT)
  return result
}
