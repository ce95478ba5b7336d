/*
 * Finds services and orders by who offers, manages, receives or placed them. Each route gives
 * `listed` its parameter names and a filter; `listed` has `paged` cut the page and then takes the
 * page numbers out of the answer. The lists for customers hold approved services only, while a
 * manager's own list shows services in any state.
 */
import { readerOf } from '../asked.ts'
import type { Family } from '../centre.ts'
import { paged } from './records/practice/answers.ts'
import { orders, services } from './records/practice/orders.ts'
import { isNamed } from './records/practice/people.ts'

/**
 * Compared with an order's `orderState`, whereas the next constant is compared with a service's
 * `state`: the two numbers belong to different fields.
 */
const WAITING = 1
const APPROVED = 2

/** Those lists say only by `hasNext` whether they go on. */
const listed = (names: string, find: Parameters<typeof paged>[1]) => {
  // Built once per route, not per call. Trimming matters for empty `names`, which would otherwise
  // leave a space after `isParty`.
  const answer = paged(`isParty ${names}`.trim(), find)
  return (call: Parameters<typeof answer>[0]) => {
    // Pulled out merely to be left behind: `rest` keeps everything else, `hasNext` included.
    const { pages: _pages, pageNum: _page, ...rest } = answer(call) as Record<string, unknown>
    return rest
  }
}

/** Services that people order in the civilisation practice, and the orders. */
export default {
  'GET practice/cpcapi/order/queryServiceList': listed('serviceType keyword', ({ query }) =>
    services
      .filter(({ state, serviceType }) => {
        // A missing or empty `serviceType` lets services of every type through.
        return state === APPROVED && (!query.serviceType || serviceType === query.serviceType)
      })
      .filter(({ regions }) =>
        regions.every(
          ({ regionFirstCode }) =>
            !query.regionFirstCode || regionFirstCode === query.regionFirstCode,
        ),
      )
      .filter(({ name }) => isNamed(name, query.keyword)),
  ),
  'GET practice/cpcapi/order/queryServiceByVolId': listed('volunteerId', ({ query }) =>
    services.filter(({ volunteerId, teamId, state }) => {
      // The one parameter may hold a volunteer's id or a team's, so either match counts.
      return state === APPROVED && [volunteerId, teamId].includes(String(query.volunteerId))
    }),
  ),
  'GET practice/cpcapi/order/queryServiceByOrgId': listed('orgId userId', ({ query }) =>
    services.filter(({ orgId, teamId, state }) => {
      return state === APPROVED && [orgId, teamId].includes(String(query.orgId))
    }),
  ),

  'GET practice/cpcapi/order/queryMyOrder': listed('', (call) =>
    orders.filter(({ userId }) => userId === readerOf(call)),
  ),
  'GET practice/cpcapi/order/queryMyService': listed('managerId', ({ query }) =>
    services.filter(({ managerId }) => managerId === query.managerId),
  ),
  'GET practice/cpcapi/order/queryDistribute': listed('managerId userId', ({ query }) =>
    orders.filter(({ managerId }) => managerId === query.managerId),
  ),
  'GET practice/cpcapi/order/queryToBeReceived': listed('volunteerId type', ({ query }) =>
    orders.filter(({ volunteerId, orderState }) => {
      // Type 2 asks for orders past waiting, any other type for waiting ones. An order in state 1
      // gives false here, so it is left out for type 2 and listed for type 1.
      const isSent = orderState !== WAITING
      return volunteerId === query.volunteerId && isSent === (query.type === '2')
    }),
  ),
  'GET practice/cpcapi/order/queryMyAppraise': listed('managerId', ({ query }) =>
    orders.filter(({ managerId, orderState }) => managerId === query.managerId && orderState > 3),
  ),
} satisfies Family
