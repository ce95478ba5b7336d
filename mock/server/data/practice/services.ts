import { accounts } from '../../../accounts.ts'
import { idOf, minutesAgo, picture } from '../common.ts'
import { APPROVED, WAITING } from './activities.ts'
import { areaAt, codesOf, placeIn, publicPage, tree } from './areas.ts'
import { identities, organisation, teams, volunteers } from './people.ts'

/** States that an offer reaches without the platform's staff. */
export const OFFLINE = 4
export const EXPIRED = 5

const [lin, chen] = accounts
const DAY = 24 * 60

const OFFERS: [name: string, summary: string][] = [
  ['上门理发', '自带工具，行动不便的老人优先。'],
  ['空调清洗', '清洗滤网和外壳，不含加氟和维修。'],
  ['量血压测血糖', '请空腹，结果当场告知。'],
  ['陪诊', '陪同挂号、检查和取药，请带好医保卡。'],
  ['磨刀修伞', '菜刀、剪刀、雨伞都可以。'],
  ['书法辅导', '从握笔开始，笔墨自备。'],
  ['法律咨询', '婚姻、继承、劳动纠纷；请提前准备好材料。'],
  ['手机课堂', '挂号、缴费、视频通话，一次学会一样。'],
]

const CODES = ['regionFirstCode', 'regionSecondCode', 'regionThirdCode']
type Place = Record<string, unknown>

export interface Service {
  id: string
  name: string
  state: number
  auditOpinion: string
  /** Where it is offered; everywhere without any. */
  regions: Place[]
  /** Who dispatches its orders. */
  managerId: string
  volunteerId: string
  teamId: string
  orgId: string
  orderNum: number
  endTime: string
  coverImg: string
  coverImg_s: string
  [field: string]: unknown
}

/** Who offers something: the account owners' organisation, team and volunteer, and strangers. */
function publisherOf(at: number) {
  const { id: orgId, name: orgName } = organisation
  const own = { volunteerName: '', volunteerId: '', teamId: '', orgId, orgName }
  if (at % 8 === 0) return { ...own, createrType: 3, managerId: chen!.id }
  if (at % 2 === 0) {
    const { id: teamId, name: volunteerName } = teams[0]!
    return { ...own, createrType: 2, managerId: lin!.id, teamId, volunteerName }
  }
  const isStranger = at % 4 === 3
  const { id: volunteerId, userName: volunteerName } = volunteers[isStranger ? at : 0]!
  const managerId = isStranger ? '' : chen!.id
  return { ...own, createrType: 1, managerId, volunteerId, volunteerName }
}

/** Everywhere, one district or two of its streets, by turns. */
function regionsOf(at: number, where: ReturnType<typeof placeIn>) {
  const { regionFirst, regionFirstCode, regionSecondCode } = where
  const first = { regionFirst, regionFirstCode }
  const streets = tree.find(({ code }) => code === regionFirstCode)!.childrens
  const own = streets.findIndex(({ code }) => code === regionSecondCode)
  const two = [streets[own]!, streets[(own + 1) % streets.length]!]
  return [
    [],
    [{ ...first, regionLevel: 1 }],
    two.map(({ code, name }) => ({
      ...first,
      regionLevel: '2',
      regionSecond: name,
      regionSecondCode: code,
    })),
  ][at % 3]!
}

/** Where an offer's people are at home. */
export const homeOf = (at: number) => placeIn(areaAt(at), idOf(`practice/service/${at}`))

const shareUrlOf = (id: string) => publicPage('order-service-detail', `id=${id}`)

/** What is offered; the account owners' organisation and team have offers in all states. */
export const services: Service[] = Array.from({ length: 52 }, (_, at) => {
  const id = idOf(`practice/service/${at}`)
  const [name, summary] = OFFERS[at % OFFERS.length]!
  const state = at % 4 ? APPROVED : ((at / 4) % 5) + 1
  const hasCover = at % 7 !== 6
  return {
    id,
    name,
    summary,
    state,
    lesseeId: areaAt(at).lesseeId,
    ...publisherOf(at),
    serviceType: codesOf(8)[at % 7]!,
    serviceObj: '附近居民',
    serviceScale: (at % 2) + 1,
    auditOpinion: state === 3 ? '请补充服务资质' : '',
    regions: regionsOf(at, homeOf(at)),
    readyTime: at % 3,
    serviceTime: [45, 60, '135'][at % 3],
    contacts: '李师傅',
    contactNumber: '13900001234',
    orderNum: at % 12,
    createtime: minutesAgo(200 + at * 900),
    endTime: minutesAgo((state === EXPIRED ? 2 : -90) * DAY),
    coverImg: hasCover ? picture('city/site', `service${at}`, 864, 648) : '',
    coverImg_s: hasCover ? picture('city/site', `service${at}`, 432, 324) : '',
    shareUrl: at % 5 === 4 ? '' : shareUrlOf(id),
    isParty: at % 6 === 5 ? 1 : 2,
  }
})

export const findService = (id: unknown) => services.find((one) => one.id === id)

/** Whether a service is offered in a place, or in a part of it. */
export const comesTo = ({ regions }: Service, place: Place) =>
  !regions.length ||
  regions.some((region) =>
    CODES.every((code) => !region[code] || !place[code] || region[code] === place[code]),
  )

/** All managers of the organisation work as its first one. */
export const managerOf = (userId: unknown) =>
  identities[String(userId)]?.org?.id === organisation.id ? organisation.userId : String(userId)

/** Offers something new, which the platform's staff looks at first. */
export function offer(service: Partial<Service>) {
  const id = idOf(`practice/service/${services.length}/new`)
  services.unshift({
    name: '',
    endTime: '',
    coverImg: '',
    coverImg_s: '',
    regions: [],
    managerId: '',
    volunteerId: '',
    teamId: '',
    orgId: '',
    ...service,
    id,
    state: WAITING,
    auditOpinion: '',
    shareUrl: shareUrlOf(id),
    orderNum: 0,
    createtime: minutesAgo(0),
  })
}

/** What people need that nobody offers, as they said it. */
export const unmetNeeds: Record<string, string>[] = []
