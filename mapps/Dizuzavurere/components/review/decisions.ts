import { findRow } from 'kit/api/findRow'
import type { ApiResponse, ListEndpoint, PageQuery } from 'kit/api/responses'
import type { ResultPair } from 'kit/http'
import { examineEnter, queryEnterList } from '#api/signing'
import { auditVtGroupApply, getVtGroupApplyList } from '#api/teams'
import { auditVtApply, getVtApplyList, type Decision, type ReviewEntry } from '#api/volunteers'
import { own } from '#identity'
import type { VolunteerCheckMode } from '#modes'
import { formatRelativeTime } from '#times'
import { APPROVED, PENDING, REJECTED } from './reviews'

export const TABS = [
  { key: 'pending', name: '待审核', status: PENDING },
  { key: 'passed', name: '已通过', status: APPROVED },
  { key: 'failed', name: '未通过', status: REJECTED },
]

/** An enrolment names the volunteer in a way of its own. */
export type Entry = ReviewEntry & { vId?: string }

export interface DecisionQuery {
  mode: VolunteerCheckMode
  /** Id of the organisation, the team or the activity. */
  place: string
  status: number
}

/** How it is decided about people. */
interface Deciding {
  title: string
  list: ListEndpoint<Entry, DecisionQuery>
  decide: (decision: Required<Decision>) => Promise<ResultPair<ApiResponse>>
}

export const DECISIONS: Record<VolunteerCheckMode, Deciding> = {
  volunteer: {
    title: '志愿者审核',
    list: ({ mode: _mode, place, ...query }) => getVtApplyList({ ...query, orgId: place }),
    decide: auditVtApply,
  },
  team: {
    title: '志愿服务队审核',
    list: ({ mode: _mode, place, ...query }) => getVtGroupApplyList({ ...query, vtGroupId: place }),
    decide: auditVtGroupApply,
  },
  activity: {
    title: '活动志愿者审核',
    list: ({ place, status, pageNum, pageSize }) =>
      queryEnterList({ activityId: place, state: status, pageNum, pageSize }),
    decide: ({ applyId: id, pass, reason: opinion }) =>
      examineEnter(pass ? { id, state: APPROVED } : { id, state: REJECTED, opinion }),
  },
}

/** With what the list of those is asked for about whom the reader decides; nothing for who doesn't. */
export function ownDecisions(
  mode: VolunteerCheckMode,
  status: number,
  activityId: string,
): DecisionQuery | null {
  const { orgId, groupId } = own.value
  const place = { volunteer: orgId, team: groupId, activity: activityId }[mode]
  return place ? { mode, place, status } : null
}

export const askDecisions = (query: DecisionQuery & PageQuery) => DECISIONS[query.mode].list(query)

/** When and why it was decided about somebody. */
export const opinionOf = (entry: Entry) => ({
  time: formatRelativeTime(entry.examineTime || entry.auditTime) || '--',
  reason: entry.reason || entry.rejectReason || '',
})
export type Opinion = ReturnType<typeof opinionOf>

/** Whether none of some entries is in a list any more; nothing when that can't be had. */
export async function areGone<Row extends { id: string }, Query extends object>(
  ids: string[],
  call: ListEndpoint<Row, Query>,
  query: Query,
) {
  const left = await findRow(call, query, ({ id }) => ids.includes(id))
  return left === undefined ? undefined : !left
}
