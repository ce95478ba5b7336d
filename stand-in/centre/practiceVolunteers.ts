/*
 * Lists volunteers, teams, activities and enrolments, and lets a reader follow volunteers and
 * teams. Lists start from shared records, are narrowed by the query and go through `paged`. Rows
 * for people and teams are fitted to the reader who asks, so a follow shows in later lists.
 * Activities link to volunteers through enrolments, and to teams and organisations by ids of their
 * own. Most activity lists start from `approved()`, but a manager's list takes all activities.
 */
import { readerOf } from '../asked.ts'
import { Refusal, type Call, type Family } from '../centre.ts'
import { activities, approved, categories, enrolments } from './records/practice/activities.ts'
import { done, paged, practised, sorry } from './records/practice/answers.ts'
import { isIn } from './records/practice/areas.ts'
import {
  follow,
  isFollowing,
  isNamed,
  personFor,
  teams,
  volunteers,
} from './records/practice/people.ts'

const listVolunteers = paged('userId', (call) => {
  const { cLesseeId, volunteerType, orgId, keyword } = call.query
  // An `orgId` replaces the test by area instead of adding to it. The other filters let everything
  // through when their parameter is empty. Fitting people to the reader comes last, so only rows
  // that passed are converted.
  return volunteers
    .filter(({ lesseeId, ...volunteer }) =>
      orgId ? volunteer.orgId === orgId : isIn(cLesseeId, lesseeId),
    )
    .filter((volunteer) => !volunteerType || volunteer.volunteerType === volunteerType)
    .filter(({ userName }) => isNamed(userName, keyword))
    .map((volunteer) => personFor(readerOf(call), volunteer))
})

const listTeams = paged('userId', (call) => {
  const { cLesseeId, groupType, orgId, keyword } = call.query
  // As with volunteers, an organisation takes precedence over the area. The follow mark is worked
  // out per call as 1 or 0, on a copy, so the shared team record stays the same for other readers.
  return teams
    .filter((team) => (orgId ? team.orgId === orgId : isIn(cLesseeId, team.lesseeId)))
    .filter((team) => !groupType || team.groupType === groupType)
    .filter(({ name }) => isNamed(name, keyword))
    .map((team) => ({ ...team, follow: isFollowing(readerOf(call), team.id) ? 1 : 0 }))
})

/** Follows one of those, or no longer; the sixth volunteer wants nobody to. */
const following = (name: 'vtId' | 'vtGroupId') =>
  practised(`userId ${name} follow`, (call) => {
    // Made a string so that the strict comparisons below can match; a missing field becomes a text
    // that has to be found among the known ids like any other.
    const id = String(call.form[name])
    const known = name === 'vtId' ? volunteers : teams
    // The order of checks matters: nobody is told whether an id exists before logging in, and
    // nothing is recorded until all three checks have passed.
    if (!readerOf(call)) return new Refusal('请先登录')
    if (!known.some((one) => one.id === id)) return new Refusal('对象不存在')
    // Needs at least six volunteers in the records, also when a team is followed, since the sixth
    // one's id is read either way.
    if (id === volunteers[5]!.id) return sorry('对方已关闭关注')
    // Form values are text: `1` follows, and anything else, even a missing value, ends the
    // following.
    follow(readerOf(call), id, call.form.follow === '1')
    return done
  })

const listEnrolled = paged('activityId state userId', (call) =>
  enrolments
    .filter(({ activityId, state }) => {
      const { query } = call
      // The query's text becomes a number to match the record, so `2` finds state 2. Without a
      // state this is NaN, which equals nothing, and the list is empty.
      return activityId === query.activityId && state === Number(query.state)
    })
    .map(({ id, volunteerId }) => {
      // Each enrolment must name a volunteer in the records, as the lookup's result is used
      // without a test.
      const { vtId: vId, ...person } = personFor(
        readerOf(call),
        volunteers.find((one) => one.id === volunteerId)!,
      )
      // Here `id` is the enrolment's and replaces the person's own, so it has to come after the
      // spread; the person's `vtId` goes out as `vId`.
      return { ...person, id, vId }
    }),
)

/** What was approved in an area, of a kind where one is named. */
const inArea = ({ query }: Call) =>
  approved()
    .filter(({ lesseeId }) => isIn(query.lesseeId, lesseeId))
    .filter(({ categoryId }) => !query.categoryId || categoryId === query.categoryId)
    .filter(({ title }) => isNamed(title, query.keyword))

/**
 * The `stage` that today's list keeps, on top of the filters it shares with the full activity
 * list.
 */
const RUNNING = 3

/** The civilisation practice's volunteers, their teams, and what they do. */
export default {
  'GET practice/cpcapi/vt/getVolunteerList': listVolunteers,
  'GET practice/cpcapi/vt/getVolunteerGroupList': listTeams,
  'POST practice/cpcapi/vt/followVt': following('vtId'),
  'POST practice/cpcapi/vt/followVtGroup': following('vtGroupId'),

  'GET practice/cpcapi/activity/category/getList': practised('', () => ({
    ...done,
    list: categories,
  })),
  'GET practice/cpcapi/activity/queryActivityList': paged('lesseeId userId', inArea),
  'GET practice/cpcapi/activity/category/getTodayActivityList': paged('lesseeId userId', (call) =>
    inArea(call).filter(({ stage }) => stage === RUNNING),
  ),
  'POST practice/cpcapi/activity/queryMyActivity': paged('userId managerId', ({ form }) =>
    activities.filter(({ managerId }) => managerId === form.managerId),
  ),
  'GET practice/cpcapi/activity/queryMyJoinActivity': paged('volunteerId userId', ({ query }) =>
    approved().filter(({ id }) =>
      enrolments.some((one) => one.activityId === id && one.volunteerId === query.volunteerId),
    ),
  ),
  'GET practice/cpcapi/activity/queryActivityByVolId': paged('volunteerId type', ({ query }) =>
    approved().filter(({ id, teamId }) =>
      query.type === '2'
        ? teamId === query.volunteerId
        : enrolments.some((one) => one.activityId === id && one.volunteerId === query.volunteerId),
    ),
  ),
  'POST practice/cpcapi/activity/queryActivityByOrg': paged('orgId', ({ form }) =>
    approved().filter(({ orgId }) => orgId === form.orgId),
  ),
  'GET practice/cpcapi/activity/queryEnterList': listEnrolled,
} satisfies Family
