/*
 * Builds the tiles that lead into the parts of the service and keeps those that the current
 * environment can offer. Small helpers supply the way each one opens, and are spread into the
 * entry beside its key and title. The choice is made once, when the module is loaded.
 */
import { isInHost } from 'kit/host/env'
import { miniAppUrl } from 'kit/host/links'
import { qv } from '#host'
import { openWindow } from '#links'

/** A way into a part of the service. Its key names its picture. */
interface Tile {
  key: string
  title: string
  open: () => unknown
  /** Only for volunteers. */
  forVolunteers?: boolean
}

/**
 * Takes the same arguments as openWindow but calls it only on a tap.
 */
const page = (...[path, query]: Parameters<typeof openWindow>) => ({
  open: () => openWindow(path, query),
})

/** A module of the host's own, which a browser hasn't. */
const hostModule = (alias: string) => ({
  open: () => qv.openWindow({ url: `innerModule:alias-${alias}` }),
  needsHost: true,
})

const COMMUNITY = miniAppUrl(
  'Circle/index.html',
  '/',
  {},
  { hideTopView: 1, showstatusbar: 0, qvPreload: 1, hgWebShareTitle: '澄屿圈' },
)

/**
 * In the order in which they are offered. The needsHost mark matters only to the filter below and
 * is no part of the exported type.
 */
const all: (Tile & { needsHost?: boolean })[] = [
  { key: 'station', title: '实践阵地', ...page('/practice-station-category') },
  { key: 'policy', title: '政策文件', ...hostModule('zhengcewenjian') },
  { key: 'edu', title: '实践讲堂', ...hostModule('shijianjiangtang') },
  { key: 'example', title: '实践榜样', ...hostModule('shijianbangyang') },
  { key: 'activity', title: '志愿活动', ...page('/volunteer-activity-list') },
  { key: 'order', title: '点单派单', ...page('/order-category') },
  { key: 'team', title: '志愿队伍', ...page('/volunteer-group-category') },
  {
    key: 'sign',
    title: '活动签到',
    forVolunteers: true,
    ...page('/my-sign-history', { mode: 'activity', title: '活动签到' }),
  },
  {
    key: 'star_station',
    title: '星级阵地',
    ...page('/practice-station-category', { mode: 'star', title: '星级阵地' }),
  },
  { key: 'net', title: '网上好人馆', ...hostModule('wangshanghaorenguan') },
  { key: 'pai', title: '文明随手拍', ...hostModule('wenmingsuishoupai') },
  { key: 'msg', title: '互动留言', open: () => qv.openWindow({ url: COMMUNITY }) },
]

/**
 * Outside the host the five tiles made by hostModule drop out; forVolunteers isn't looked at here
 * and is left to whoever shows the tiles.
 */
export const tiles: Tile[] = all.filter(({ needsHost }) => isInHost() || !needsHost)
