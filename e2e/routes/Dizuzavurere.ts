/*
 * Builds the list of pages of the civilisation practice, including service orders, tasks, bases
 * and stations. Two helpers return partial lists, and `practiceRoutes` joins them with its own
 * entries. It then sets the site and the title bar parameters for all of them, so the helpers
 * leave these out. Records are chosen by owner or state where a page depends on it, and a route
 * names a user if the default one would not do.
 */
import { accounts } from '../../mock/accounts.ts'
import { exampleActivities } from '../../mock/server/data/practice/activities.ts'
import { loveComments, loveOffers } from '../../mock/server/data/practice/alliance.ts'
import { areas } from '../../mock/server/data/practice/areas.ts'
import { bases } from '../../mock/server/data/practice/bases.ts'
import { shows } from '../../mock/server/data/practice/contents.ts'
import { ORDERED, orders } from '../../mock/server/data/practice/orders.ts'
import { organisation, teams, volunteers } from '../../mock/server/data/practice/people.ts'
import { services } from '../../mock/server/data/practice/services.ts'
import { tasks } from '../../mock/server/data/practice/tasks.ts'
import { CLAIMED, GRANTED, wishes } from '../../mock/server/data/practice/wishes.ts'
import { BEHIND_STATUS_BAR, type Route } from './route.ts'

/** Routes of service orders and tasks, each with a user who can see the page. */
function createServiceOrderRoutes(): Route[] {
  // Taken by position, so the order of the accounts decides who opens which page.
  const [lin, chen, wang] = accounts
  // Returns the id of the first order that meets the condition, and throws if there is none.
  const findOrderId = (condition: (order: (typeof orders)[number]) => boolean) =>
    orders.find(condition)!.id
  const service = services[0]!
  const [task] = tasks
  // The feedback page needs a task together with one of its recipients, so the first task must
  // have at least one.
  const recipient = task!.recipients[0]!
  // Pages that are opened as the second account. The user is added to all of them where the list
  // is spread below.
  const organisationRoutes: Route[] = [
    { path: '/order-service-list', query: { orgId: organisation.id } },
    { path: '/order-create' },
    { path: '/order-my-service-list' },
    { path: '/order-appraise-list' },
    { path: '/practice-task' },
    { path: '/practice-task-create' },
    { path: '/practice-task-detail', query: { id: task!.id, type: 1 } },
    {
      path: '/practice-task-feedback-create',
      query: { taskId: task!.id, sendId: recipient.id },
    },
  ]
  // The service page appears three times: with a service id, with an order opened by the account
  // that owns it, and with an order in state `ORDERED` opened for dispatch by the first account.
  // The owner's name and the `userId` condition must refer to the same account.
  return [
    { path: '/order-category' },
    { path: '/order-list', query: { regionLevel: 2 } },
    { path: '/order-notice' },
    { path: '/order-create-area' },
    { path: '/order-feedback' },
    { path: '/order-service-detail', query: { id: service.id } },
    { path: '/order-my-list' },
    { path: '/order-dispatch-list' },
    { path: '/order-receive-list' },
    { path: '/order-address-list' },
    { path: '/order-address-edit' },
    ...organisationRoutes.map((route) => ({ ...route, user: chen!.name })),
    {
      path: '/order-service-detail',
      query: { scene: 'my-order', orderId: findOrderId(({ userId }) => userId === wang!.id) },
      user: wang!.name,
    },
    {
      path: '/order-service-detail',
      query: { scene: 'dispatch', orderId: findOrderId(({ status }) => status === ORDERED) },
      user: lin!.name,
    },
  ]
}

/** Routes of practice bases and stations. */
function placeRoutes(): Route[] {
  // The pages expect this id under different names: the history page gets it as `baseId`, the
  // others as `id`.
  const { id } = bases[0]!
  // An object rather than a bare id, so that it can be a query by itself or be spread into a
  // larger one.
  const station = { id: organisation.id }
  return [
    { path: '/practice-base-list' },
    { path: '/practice-base-detail', query: { id } },
    { path: '/practice-base-intro', query: { id, mode: 'rules' } },
    { path: '/practice-base-calendar', query: { id, maxCount: 50 } },
    { path: '/practice-base-history', query: { baseId: id } },
    { path: '/practice-base-my-history' },
    { path: '/practice-station-category' },
    { path: '/practice-station-category', query: { mode: 'star' } },
    { path: '/practice-station-list', query: { orgId: station.id, orgType: 1, level: 2 } },
    { path: '/practice-station-detail', query: station },
    { path: '/practice-station-intro', query: { ...station, mode: 'system' } },
  ]
}

/** Routes of the civilisation practice. */
export function practiceRoutes(): Route[] {
  const { lesseeId } = areas[0]!
  const { id: loveId } = loveOffers[0]!
  const { id, content, userName } = loveComments[0]!
  // The comment page receives the comment itself as JSON instead of an id. `loveId` and `lesseeId`
  // are taken from the first offer and the first area, not from the comment.
  const comment = JSON.stringify({ id, loveId, lesseeId, content, userName })
  // Belongs to the first account, which is the default user, so the detail page shows the user's
  // own wish.
  const ownWish = wishes.find(({ userId }) => userId === accounts[0]!.id)!
  // Gives the detail page a second case, a wish that has already been granted.
  const grantedWish = wishes.find(({ claimState }) => claimState === GRANTED)!
  // Both conditions must hold: the wish is claimed by the first volunteer and is still in state
  // `CLAIMED`. A wish of that volunteer in another state would not fit the feedback page.
  const claimedWish = wishes.find((wish) => {
    return wish.volunteerId === volunteers[0]!.id && wish.claimState === CLAIMED
  })!
  // The search page is listed once per scene, each with a keyword of its own. The activity `open`
  // serves the plain detail page and the list of volunteers, while `nearby` serves the page
  // reached from the user's sign-ups and the sign-in page.
  const allRoutes: Route[] = [
    { path: '/' },
    { path: '/home1' },
    { path: '/headline-list' },
    { path: '/headline-list', query: { displayMode: 'default' } },
    { path: '/show-list', query: { lesseeId } },
    { path: '/show-detail', query: { id: shows[1]!.id } },
    { path: '/show-publish' },
    { path: '/search', query: { scene: 'home', keyword: '茶' } },
    { path: '/search', query: { scene: 'volunteer', keyword: '张' } },
    { path: '/search', query: { scene: 'volunteer-group', groupType: 1, keyword: '志愿' } },
    { path: '/search', query: { scene: 'volunteer-activity', keyword: '老' } },
    { path: '/search', query: { scene: 'square-shot', keyword: '的' } },
    { path: '/msg-list' },
    { path: '/personal-center' },
    { path: '/volunteer-activity-list' },
    { path: '/volunteer-activity-publish' },
    { path: '/volunteer-activity-detail', query: { id: exampleActivities.open!.id } },
    {
      path: '/volunteer-activity-detail',
      query: { id: exampleActivities.nearby!.id, fromMySignUp: 1 },
    },
    { path: '/activity-volunteer-list', query: { activityId: exampleActivities.open!.id } },
    { path: '/activity-sign-in', query: { activityId: exampleActivities.nearby!.id } },
    { path: '/my-sign-history' },
    { path: '/volunteer-apply' },
    { path: '/volunteer-apply-info' },
    { path: '/volunteer-check', query: { mode: 'team' } },
    { path: '/volunteer-category' },
    { path: '/volunteer-detail', query: { id: volunteers[3]!.id } },
    { path: '/volunteer-group-category' },
    { path: '/volunteer-group-detail', query: { id: teams[1]!.id } },
    { path: '/volunteer-service-list', query: { orgId: organisation.id } },
    { path: '/alliance-list' },
    { path: '/alliance-my' },
    { path: '/alliance-apply' },
    { path: '/alliance-publish' },
    { path: '/alliance-detail', query: { id: loveId } },
    { path: '/alliance-comment-detail', query: { comment } },
    { path: '/wish-list' },
    { path: '/wish-detail', query: { id: ownWish.id } },
    { path: '/wish-detail', query: { id: grantedWish.id } },
    { path: '/wish-publish' },
    { path: '/wish-feedback', query: { wishId: claimedWish.id } },
    { path: '/square-home' },
    { path: '/square-shot-list' },
    { path: '/volunteer-circle' },
    ...createServiceOrderRoutes(),
    ...placeRoutes(),
  ]
  // The site is written after the spread, so it would replace one set in the list. A `user` set by
  // a helper is kept.
  return allRoutes.map(({ query, ...route }) => ({
    ...route,
    site: 'rownel',
    query: { ...query, ...BEHIND_STATUS_BAR },
  }))
}
