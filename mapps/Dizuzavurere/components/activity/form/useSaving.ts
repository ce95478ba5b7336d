import type { ApiResponse } from 'kit/api/responses'
import { isOutcomeUnknown, type ResultPair } from 'kit/http'
import {
  createActivity,
  queryActivityDetail,
  queryMyActivity,
  submitActivity,
  updateActivity,
  type ActivityWriteParams,
} from '#api/activities'
import { minuteOf } from './activityForm'

/** Under review, or already approved. */
const SUBMITTED = [1, 2]

/**
 * Brings an activity to the platform. However many tries that takes, it stays one.
 *
 * @param id of one that is there already
 */
export function useSaving(id = '') {
  /** What may have been created: the answer was lost. */
  let lost: ActivityWriteParams | undefined

  async function find({ managerId, title, startTimeStr, endTimeStr }: ActivityWriteParams) {
    const [answer] = await queryMyActivity({ managerId, pageNum: 1, pageSize: 10 })
    if (!answer) return
    const times = [startTimeStr, endTimeStr].map(minuteOf).join()
    const found = answer.list?.find(
      (one) => one.title === title && [one.startTime, one.endTime].map(minuteOf).join() === times,
    )
    id = found?.id ?? ''
    lost = undefined
  }

  async function create(activity: ActivityWriteParams): Promise<ResultPair<ApiResponse>> {
    const [answer, error] = await createActivity(activity)
    if (error && !isOutcomeUnknown(error)) return [undefined, error]
    id = answer?.id ?? ''
    if (!id) {
      lost = activity
      await find(activity)
    }
    return id ? [answer ?? {}, undefined] : [undefined, error ?? {}]
  }

  async function save(activity: ActivityWriteParams): Promise<ResultPair<ApiResponse>> {
    if (lost) await find(lost)
    if (lost) return [undefined, {}]
    return id ? updateActivity({ ...activity, id }) : create(activity)
  }

  return {
    save,
    /** Saves it and hands it in for review. What the platform says of the first is its news. */
    async submit(activity: ActivityWriteParams): Promise<ResultPair<ApiResponse>> {
      const saved = await save(activity)
      if (saved[1]) return saved
      const [, error] = await submitActivity(id)
      return error ? [undefined, error] : saved
    },
    /** Whether it was handed in; nothing when that can't be had. */
    async isSubmitted() {
      if (!id) return false
      const [activity] = await queryActivityDetail(id)
      return activity && SUBMITTED.includes(Number(activity.state))
    },
  }
}
