/** Reads what an address says as one of some known words; the first stands for all that is none. */
const oneOf =
  <Known extends string>(...known: [Known, ...Known[]]) =>
  (value?: string): Known =>
    known.find((word) => word === value?.trim()) ?? known[0]

/** How shows are asked for. */
export const normalizeShowRequestMode = oneOf('list', 'search', 'my')
export type ShowRequestMode = ReturnType<typeof normalizeShowRequestMode>

/** Which activities a list has: of a kind, today's, those that one recruits for or takes part in. */
export const normalizeActivityListMode = oneOf('category', 'today_wish', 'my_recruit', 'my_join')
export type ActivityListMode = ReturnType<typeof normalizeActivityListMode>

/** Whose signing in and out is shown: that of an activity or one's own. */
export const normalizeSignHistoryMode = oneOf('my', 'activity')

/** From where somebody comes to an order: the catalogue, or one of their own lists. */
export const normalizeOrderScene = oneOf(
  'service',
  'my-order',
  'my-service',
  'dispatch',
  'receive',
  'appraise',
)
export type OrderScene = ReturnType<typeof normalizeOrderScene>

/** Who is decided about: applicants to an organisation or to a team, or those who enrol in an activity. */
export const normalizeVolunteerCheckMode = oneOf('volunteer', 'team', 'activity')
export type VolunteerCheckMode = ReturnType<typeof normalizeVolunteerCheckMode>
