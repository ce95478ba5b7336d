import type { Edition } from '../../../editions.ts'
import { aliasOf } from '../channels.ts'
import { dayIn, idOf, today } from '../common.ts'
import { rowsOf, type Row } from '../lists.ts'
import { perEdition } from '../memory.ts'

/** The calendar's tabs: their aliases, what they are called, and whose news they hold. */
const TABS: [alias: string, name: string, news?: string][] = [
  ['ycyfwzq_hdzx_wenhua', '文化', 'wenlv'],
  ['ycyfwzq_hdzx_large', '大图位', 'tuji'],
  ['ycyfwzq_hdzx_tiyu', '体育', 'tiyu'],
  ['ycyfwzq_hdzx_sqhd_custom', '社区活动'],
  ['ycyfwzq_hdzx_qinzi', '亲子', 'jiaoyu'],
  ['ycyfwzq_hdzx_top', '置顶位', 'toutiao'],
  ['ycyfwzq_hdzx_zhanlan', '展览'],
]

export const tabsOf = perEdition((site) =>
  TABS.map(([alias, name, news]) => ({
    id: idOf(`${site.siteId}/${alias}`),
    alias,
    name,
    siteId: site.siteId,
    news,
  })),
)

const DAY = 86_400_000

/** News that invite to something, with when that is. */
const invite = ({ data, ...row }: Row, at: number): Row => {
  const begins = at % 6
  return {
    ...row,
    data: {
      ...data,
      activityStartTime: `${dayIn(begins)} 09:00:00`,
      activityEndTime: `${dayIn(begins + (at % 3))} 17:30:00`,
    },
  }
}

/** How much is on, by the days from today on: plenty, one thing, nothing. */
const BUSY = [4, 1, 0, 3, 1, 2]

/** What a channel or a tab invites to, on one day or at all; nothing for an unknown one. */
export function invitationsOf(site: Edition, channelId: unknown, date?: string) {
  const tabs = tabsOf(site)
  const nth = tabs.findIndex(({ id }) => id === channelId)
  const alias = nth < 0 ? aliasOf(site, channelId) : tabs[nth]!.news
  if (nth < 0 && alias === undefined) return
  const rows = (alias ? (rowsOf(site, alias) ?? []) : []).slice(0, 25).map(invite)
  if (date === undefined) return rows
  const ahead = (Date.parse(date) - Date.parse(today())) / DAY
  return rows.slice(0, BUSY[(ahead + Math.max(0, nth)) % BUSY.length] ?? 0)
}

/** The same for all tabs together, which begin with the busiest. */
export const allInvitations = (site: Edition, date?: string) =>
  invitationsOf(site, tabsOf(site)[0]!.id, date)!
