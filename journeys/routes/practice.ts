import { accounts } from '../../stand-in/accounts.ts'
import { cases } from '../../stand-in/centre/records/practice/activities.ts'
import { comments, loves } from '../../stand-in/centre/records/practice/alliance.ts'
import { areas } from '../../stand-in/centre/records/practice/areas.ts'
import { shows } from '../../stand-in/centre/records/practice/contents.ts'
import { organisation, teams, volunteers } from '../../stand-in/centre/records/practice/people.ts'
import { CLAIMED, GRANTED, wishes } from '../../stand-in/centre/records/practice/wishes.ts'
import { UNDER_CLOCK, type Route } from './route.ts'

/** The civilisation practice, as far as it is built. */
export function practice(): Route[] {
  const { lesseeId } = areas[0]!
  const { id: loveId } = loves[0]!
  // The comment page gets its record through the address rather than by an id, so the needed
  // fields are packed into one JSON string below.
  const { id, content, userName } = comments[0]!
  const comment = JSON.stringify({ id, loveId, lesseeId, content, userName })
  // A wish of the first account. The next two are picked by their state instead, so that the wish
  // pages are opened with differing records. If the records have no match, reading `id` below
  // throws while the list is being built.
  const ownWish = wishes.find(({ userId }) => userId === accounts[0]!.id)!
  const granted = wishes.find(({ claimState }) => claimState === GRANTED)!
  // Both conditions must hold for the same wish: it is claimed, and the first volunteer is the one
  // who claimed it.
  const claimed = wishes.find((wish) => {
    return wish.volunteerId === volunteers[0]!.id && wish.claimState === CLAIMED
  })!
  // Fixed positions such as `volunteers[3]` and `teams[1]` need at least four volunteers and two
  // teams in the records. Shortening or reordering those lists changes which page is opened, or
  // makes this throw.
  const all: Route[] = [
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
    { path: '/volunteer-activity-detail', query: { id: cases.open!.id } },
    { path: '/volunteer-activity-detail', query: { id: cases.here!.id, fromMySignUp: 1 } },
    { path: '/activity-volunteer-list', query: { activityId: cases.open!.id } },
    { path: '/activity-sign-in', query: { activityId: cases.here!.id } },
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
    { path: '/wish-detail', query: { id: granted.id } },
    { path: '/wish-publish' },
    { path: '/wish-feedback', query: { wishId: claimed.id } },
    { path: '/square-home' },
    { path: '/square-shot-list' },
    { path: '/volunteer-circle' },
  ]
  // Spreading a missing query adds nothing, so `/wish-list` ends up with the parameters of
  // `UNDER_CLOCK` alone, while `/wish-detail` has them beside its `id`. They come last and so win
  // over a parameter of the same name.
  return all.map(({ query, ...route }) => ({
    ...route,
    site: 'rownel',
    query: { ...query, ...UNDER_CLOCK },
  }))
}
