/*
 * Describes the figures shown for a city and for a district, each tied to a field of the
 * statistics and mostly to a page that lists what was counted. Entries that both areas share are
 * defined once.
 */
import type { Query } from 'kit/frame/windows'
import type { LesseeOrgStatistic } from '#api/stations'

/** What an area counts, and the page that lists it. */
interface Count {
  label: string
  field: keyof LesseeOrgStatistic
  /**
   * Missing where no page is named, as for the claimed wishes.
   */
  path?: string
  query?: Query
}

const teams: Count = {
  label: '志愿服务队',
  field: 'volGroupNum',
  path: '/volunteer-group-category',
}
const activities: Count = {
  label: '志愿活动',
  field: 'activityNum',
  path: '/volunteer-activity-list',
}
const path = '/practice-station-category'

export const ofCity: Count[] = [
  { label: '志愿者', field: 'volunteerNum', path: '/volunteer-category' },
  teams,
  activities,
  { label: '实践阵地', field: 'orgNum', path },
]

export const ofDistrict: Count[] = [
  teams,
  { label: '实践所', field: 'placeNum', path, query: { tab: 'place' } },
  { label: '实践站', field: 'stationNum', path, query: { tab: 'station' } },
  { label: '实践点', field: 'pointNum', path, query: { tab: 'point' } },
  activities,
  { label: '认领心愿', field: 'wishNum' },
]

/** A number as people read it: 1234567 is "1,234,567". */
export function writeCount(count: unknown) {
  // A missing count becomes 0, and what isn't a finite number, such as "12a", is written as "0"
  // too.
  const number = Number(count ?? 0)
  return isFinite(number) ? number.toLocaleString('zh-CN') : '0'
}
