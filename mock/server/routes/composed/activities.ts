import { pageOf } from '../../data/common.ts'
import { allInvitations, invitationsOf } from '../../data/composed/activities.ts'
import { webPage } from '../../html.ts'
import { signedWith } from '../../requestFields.ts'
import { Refusal, type Call, type Family } from '../../server.ts'

/** Says that all channels are meant, whichever is named. */
const ALL = '1'

const isDay = (text: unknown) => /^\d{4}-\d\d-\d\d$/.test(String(text))

const choose = ({ site, form }: Call, date?: string) =>
  form.type === ALL ? allInvitations(site!, date) : invitationsOf(site!, form.channelId, date)

function search(call: Call) {
  const { date } = call.form
  if (date !== undefined && !isDay(date)) return new Refusal('日期格式错误')
  const rows = choose(call, date as string | undefined)
  return rows ? { status: '200', ...pageOf(rows, call.form) } : new Refusal('频道不存在')
}

/** Searches for what is on at all: the day only says from when on. */
const searchAhead = (call: Call) => search({ ...call, form: { ...call.form, date: undefined } })

/** The days on which something is on, as a bare record. */
function markDays(call: Call) {
  const { startDate, endDate } = call.form
  if (!isDay(startDate) || !isDay(endDate)) return new Refusal('日期格式错误')
  const days: Record<string, 0 | 1> = {}
  const last = Date.parse(String(endDate))
  for (let time = Date.parse(String(startDate)); time <= last; time += 86_400_000) {
    const day = new Date(time).toISOString().slice(0, 10)
    const rows = choose(call, day)
    if (!rows) return new Refusal('频道不存在')
    if (rows.length) days[day] = 1
  }
  return days
}

const CONTENT = '/contentapi/api/content'
const PAGE = 'channelId pageNum pageSize'

/** What is on in town, from the news that invite to it. */
export default {
  [`POST ${CONTENT}/searchByLabel`]: signedWith(PAGE, search),
  [`POST ${CONTENT}/h5/searchTyTimeByLabel`]: signedWith(PAGE, searchAhead),
  [`POST ${CONTENT}/h5/searchWhTimeByLabel`]: signedWith(PAGE, searchAhead),
  [`POST ${CONTENT}/hotPoint`]: signedWith('channelId startDate endDate', markDays),
  'GET www/h5/yce_xcx/index.html': () =>
    webPage('全部活动', '演出、展览、讲座和社区活动，按日期排好了。'),
} satisfies Family
