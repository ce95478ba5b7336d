import { formatTime } from 'kit/utils/format'
import type { OrderService, ServiceRegion } from '#api/orders'
import { readTime } from '#times'

const textOf = (texts: string[]) => (state: unknown) => texts[Number(state) - 1] ?? ''

export const serviceStateText = textOf(['待审核', '已通过', '未通过', '已下线', '已过期'])
export const orderStatusText = textOf(['待派单', '待接单', '已接单', '已完成', '已过期'])

/** State of a service, and status of an order, that has expired. */
export const EXPIRED = 5

const VOLUNTEER = 1
const TEAM = 2

/** How far a volunteer is with an order. */
export const assignStateText = (state: unknown) =>
  ['待接单', '已接单', '已结单'][Number(state) - 1] ?? '--'

export const serviceScaleText = (scale: unknown) => (Number(scale) === TEAM ? '团队' : '个人')

/** Who offers a service: somebody, a team or an organisation. */
export const serviceProviderName = ({ createrType, volunteerName, orgName }: OrderService) =>
  ([VOLUNTEER, TEAM].includes(Number(createrType)) ? volunteerName : orgName) || '--'

/** Who sends volunteers for it. */
export const dispatchOrgName = ({ createrType, volunteerName, orgName }: OrderService) =>
  (Number(createrType) === TEAM ? volunteerName : orgName) || '--'

/** Where a service is offered: one place, or several of the same one in brackets. */
export function formatRegionText(regions: ServiceRegion[] = []) {
  const { regionFirst = '', regionSecond = '', regionLevel } = regions[0] ?? {}
  const level = Number(regionLevel)
  if (level !== 2 && level !== 3) return regionFirst || '--'
  const around = level === 3 ? regionFirst + regionSecond : regionFirst
  const names = regions
    .map((region) => (level === 3 ? region.regionThird : region.regionSecond))
    .filter(Boolean)
  if (names.length > 1) return `${around}（${names.join('、')}）`
  return around + (names[0] ?? '') || '--'
}

/** 150 minutes are "2小时30分". */
export function formatServiceMinutes(minutes: unknown) {
  const whole = Number(minutes ?? 0)
  if (!(whole > 0 && whole < Infinity)) return '0小时'
  const [hours, rest] = [Math.floor(whole / 60), whole % 60]
  return `${hours ? `${hours}小时` : ''}${rest ? `${rest}分` : ''}`
}

/** A time without its seconds; a date alone stays one. */
export function formatDateTimeMinutes(time?: string) {
  const hasClock = /\d:\d\d/.test(time ?? '')
  return formatTime(readTime(time), hasClock ? 'YYYY-MM-DD HH:mm' : 'YYYY-MM-DD') || time || '--'
}
