import { paginate } from '../../data/common.ts'
import { allEventsOf, eventsOf } from '../../data/composed/events.ts'
import { createWebPage } from '../../html.ts'
import { requireSignedFields } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'

/** Value of `type` in requests for the events of all channels. Such requests ignore `channelId`. */
const ALL_CHANNELS = '1'

const isDate = (text: unknown) => /^\d{4}-\d\d-\d\d$/.test(String(text))

const getEvents = ({ edition, form }: MockRequest, date?: string) =>
  form.type === ALL_CHANNELS
    ? allEventsOf(edition!, date)
    : eventsOf(edition!, form.channelId, date)

/** Lists the events of a channel, optionally only those of the day `date`. */
function listEvents(request: MockRequest) {
  const { date } = request.form
  if (date !== undefined && !isDate(date)) return new Rejection('日期格式错误')
  const events = getEvents(request, date as string | undefined)
  return events ? { status: '200', ...paginate(events, request.form) } : new Rejection('频道不存在')
}

/**
 * Lists the events of a channel that take place on the day `date` or later. The mock server ignores the date,
 * because it has no past events.
 */
const listEventsFromDate = (request: MockRequest) =>
  listEvents({ ...request, form: { ...request.form, date: undefined } })

const MS_PER_DAY = 86_400_000

/** Returns the days with events between `startDate` and `endDate`, for example `{ '2027-01-31': 1 }`. */
function getDaysWithEvents(request: MockRequest) {
  const { startDate, endDate } = request.form
  if (!isDate(startDate) || !isDate(endDate)) return new Rejection('日期格式错误')
  const days: Record<string, 0 | 1> = {}
  const endTime = Date.parse(String(endDate))
  for (let time = Date.parse(String(startDate)); time <= endTime; time += MS_PER_DAY) {
    const day = new Date(time).toISOString().slice(0, 10)
    const events = getEvents(request, day)
    if (!events) return new Rejection('频道不存在')
    if (events.length) days[day] = 1
  }
  return days
}

const CONTENT_API = '/contentapi/api/content'
const LIST_FIELDS = 'channelId pageNum pageSize'

/** The event calendar of composed pages. */
export default {
  [`POST ${CONTENT_API}/searchByLabel`]: requireSignedFields(LIST_FIELDS, listEvents),
  [`POST ${CONTENT_API}/h5/searchTyTimeByLabel`]: requireSignedFields(
    LIST_FIELDS,
    listEventsFromDate,
  ),
  [`POST ${CONTENT_API}/h5/searchWhTimeByLabel`]: requireSignedFields(
    LIST_FIELDS,
    listEventsFromDate,
  ),
  [`POST ${CONTENT_API}/hotPoint`]: requireSignedFields(
    'channelId startDate endDate',
    getDaysWithEvents,
  ),
  'GET www/h5/yce_xcx/index.html': () =>
    createWebPage('全部活动', '演出、展览、讲座和社区活动，按日期排好了。'),
} satisfies Routes
