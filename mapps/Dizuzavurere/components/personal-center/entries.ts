/*
 * Builds the list of links for a reader from their identity and area. One fixed array holds an
 * entry or false in each slot, and a last filter drops the false ones, so the order of the array
 * is the order of the result. As a computed value the list follows identity and area when they
 * change.
 */
import { computed } from 'vue'
import { lesseeId } from '#areas'
import { identity, isOrganiser, isTeam, isVolunteer } from '#identity'

export interface Entry {
  /** Names its picture. */
  key: string
  title: string
  path: string
  query?: Record<string, string>
  /** Its page also serves who has bound no phone. */
  needsNoPhone?: boolean
}

/**
 * Ways to all that concerns the reader, by what they are on the platform. As long as that isn't known,
 * only those of everybody.
 */
export const entries = computed(() => {
  const [volunteers, organises] = [isVolunteer.value, isOrganiser.value]
  // While the identity is unknown the fallback leaves org undefined, so the entries for
  // organisations drop out and nothing throws.
  const { org } = identity.value ?? {}
  const area = { lesseeId: lesseeId.value, cLesseeId: lesseeId.value }
  // An object or undefined is turned into a boolean with !! before &&, since the filter below
  // drops nothing but false and an undefined org would stay in the list. A missing orgType counts
  // as 0 and keeps 实践任务; '4' becomes 4 and leaves it out.
  const all: (Entry | false)[] = [
    volunteers && { key: 'wish_info', title: '志愿信息', path: '/volunteer-apply' },
    !!identity.value &&
      !volunteers && { key: 'wish_apply', title: '志愿申请', path: '/volunteer-apply' },
    volunteers && {
      key: 'wish_activity',
      title: '志愿活动',
      path: '/volunteer-activity-list',
      query: { mode: 'my_join', title: '我加入的志愿活动' },
      needsNoPhone: true,
    },
    organises && {
      key: 'activity_recruit',
      title: '活动招募',
      path: '/volunteer-activity-list',
      query: { mode: 'my_recruit', title: '活动招募' },
    },
    organises && {
      key: 'activity_show',
      title: '活动show',
      path: '/show-list',
      query: { title: '活动show', requestMode: 'my', ...area },
    },
    isTeam.value && {
      key: 'wish_team',
      title: '志愿团队',
      path: '/volunteer-check',
      query: { mode: 'team' },
    },
    !!org && {
      key: 'wisher',
      title: '志愿者',
      path: '/volunteer-check',
      query: { mode: 'volunteer' },
    },
    volunteers && { key: 'order_or_dispatch', title: '点单派单', path: '/order-receive-list' },
    (organises || volunteers) && {
      key: 'push_order',
      title: '我发的点单',
      path: '/order-my-service-list',
    },
    organises && { key: 'dispatch_order', title: '我要派单', path: '/order-dispatch-list' },
    { key: 'order', title: '我的点单', path: '/order-my-list' },
    Number(org?.isParty) === 1 && {
      key: 'commentary_order',
      title: '我的评单',
      path: '/order-appraise-list',
    },
    !!org &&
      Number(org.orgType ?? 0) !== 4 && {
        key: 'practical_task',
        title: '实践任务',
        path: '/practice-task',
      },
    {
      key: 'sign',
      title: '我的签到',
      path: '/my-sign-history',
      query: { mode: 'my', title: '我的签到' },
      needsNoPhone: true,
    },
  ]
  return all.filter((entry) => entry !== false)
})
