import { lesseeId } from '#areas'
import { openWithLogin, openWindow } from '#links'

/** A way into a part of the service, with the character that stands for it. */
interface Action {
  title: string
  badge: string
  /** Where it is offered, if not everywhere. */
  only?: 'city' | 'district'
  open: () => unknown
}

const page = (path: string) => () => openWindow(path)

export const order: Action = { title: '我要点单', badge: '问', open: page('/order-category') }

/** Those beside it. */
export const cards: (Action & { remark: string })[] = [
  { title: '志愿圈', remark: '志愿服务生态圈', badge: '志', open: page('/volunteer-circle') },
  {
    title: '申请志愿者',
    remark: '点击立刻申请',
    badge: '申',
    open: () => openWithLogin(openWindow, '/volunteer-apply'),
  },
]

/** The shows of the chosen area. */
const openShows = () =>
  openWindow('/show-list', {
    title: '活动show',
    lesseeId: lesseeId.value,
    cLesseeId: lesseeId.value,
  })

export const menu: Action[] = [
  { title: '志愿活动', badge: '活', open: page('/volunteer-activity-list') },
  { title: '实践阵地', badge: '地', open: page('/practice-station-category') },
  { title: '微心愿', badge: '愿', open: page('/wish-list') },
  { title: '基地预约', badge: '约', open: page('/practice-base-list') },
  { title: '爱心联盟', badge: '盟', only: 'city', open: page('/alliance-list') },
  { title: '文明广场', badge: '广', only: 'city', open: page('/square-home') },
  { title: '活动show', badge: '秀', only: 'district', open: openShows },
]
