import { accounts } from '../../../accounts.ts'
import { times } from '../../times.ts'
import { hashId, imageUrl, minutesAgo } from '../common.ts'
import { APPROVED, PENDING, REJECTED } from './activities.ts'
import { createPlace, dictionaryCodes, districtAt, publicPageUrl, regionTree } from './areas.ts'
import { identities, organisation, teams, volunteers } from './people.ts'

/** States of a service in addition to `PENDING`, `APPROVED` and `REJECTED`. */
export const OFFLINE = 4
export const EXPIRED = 5

const [lin, chen] = accounts
/** A day in minutes. */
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

const REGION_CODE_FIELDS = ['regionFirstCode', 'regionSecondCode', 'regionThirdCode']
type Region = Record<string, unknown>

/** Something that a volunteer, a team or an organisation does for people who order it. */
export interface Service {
  id: string
  name: string
  state: number
  auditOpinion: string
  /** Regions in which the service is offered. An empty list means everywhere. */
  regions: Region[]
  /** Id of the user who assigns orders of the service to volunteers. */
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

/** Returns the fields about the provider of a service: the organisation, the first team or a volunteer. */
function createProviderFields(index: number) {
  const { id: orgId, name: orgName } = organisation
  const fields = { volunteerName: '', volunteerId: '', teamId: '', orgId, orgName }
  if (index % 8 === 0) return { ...fields, createrType: 3, managerId: chen!.id }
  if (index % 2 === 0) {
    const { id: teamId, name: volunteerName } = teams[0]!
    return { ...fields, createrType: 2, managerId: lin!.id, teamId, volunteerName }
  }
  const hasAccount = index % 4 !== 3
  const { id: volunteerId, userName: volunteerName } = volunteers[hasAccount ? 0 : index]!
  const managerId = hasAccount ? chen!.id : ''
  return { ...fields, createrType: 1, managerId, volunteerId, volunteerName }
}

/**
 * Returns the regions in which a service is offered: everywhere, in the district of its provider, or in two
 * streets of that district.
 */
function createRegions(index: number, place: ReturnType<typeof createPlace>) {
  const { regionFirst, regionFirstCode, regionSecondCode } = place
  const district = { regionFirst, regionFirstCode }
  const streets = regionTree.find(({ code }) => code === regionFirstCode)!.childrens
  const streetIndex = streets.findIndex(({ code }) => code === regionSecondCode)
  const twoStreets = [streets[streetIndex]!, streets[(streetIndex + 1) % streets.length]!]
  return [
    [],
    [{ ...district, regionLevel: 1 }],
    twoStreets.map(({ code, name }) => ({
      ...district,
      regionLevel: '2',
      regionSecond: name,
      regionSecondCode: code,
    })),
  ][index % 3]!
}

/**
 * Returns the place of a service's provider.
 *
 * @param index index of the service in `services`
 */
export const providerPlaceAt = (index: number) =>
  createPlace(districtAt(index), hashId(`practice/service/${index}`))

const serviceUrl = (id: string) => publicPageUrl('order-service-detail', `id=${id}`)

/** All services. Three out of four are approved. The others are in each of the five states in turn. */
export const services: Service[] = times(52, (index) => {
  const id = hashId(`practice/service/${index}`)
  const [name, summary] = OFFERS[index % OFFERS.length]!
  const state = index % 4 ? APPROVED : ((index / 4) % 5) + 1
  const hasCover = index % 7 !== 6
  return {
    id,
    name,
    summary,
    state,
    lesseeId: districtAt(index).lesseeId,
    ...createProviderFields(index),
    serviceType: dictionaryCodes(8)[index % 7]!,
    serviceObj: '附近居民',
    serviceScale: (index % 2) + 1,
    auditOpinion: state === REJECTED ? '请补充服务资质' : '',
    regions: createRegions(index, providerPlaceAt(index)),
    readyTime: index % 3,
    serviceTime: [45, 60, '135'][index % 3],
    contacts: '李师傅',
    contactNumber: '13900001234',
    orderNum: index % 12,
    createtime: minutesAgo(200 + index * 900),
    endTime: minutesAgo((state === EXPIRED ? 2 : -90) * DAY),
    coverImg: hasCover ? imageUrl('city/site', `service${index}`, 864, 648) : '',
    coverImg_s: hasCover ? imageUrl('city/site', `service${index}`, 432, 324) : '',
    shareUrl: index % 5 === 4 ? '' : serviceUrl(id),
    isParty: index % 6 === 5 ? 1 : 2,
  }
})

export const findService = (id: unknown) => services.find((service) => service.id === id)

/**
 * Whether a service is offered in a region, or in a part of it. Compares the codes of district, street and
 * village. A missing code matches all codes.
 */
export const isOfferedIn = ({ regions }: Service, region: Region) =>
  !regions.length ||
  regions.some((candidate) =>
    REGION_CODE_FIELDS.every(
      (field) => !candidate[field] || !region[field] || candidate[field] === region[field],
    ),
  )

/**
 * Returns the user id under which a user's services are stored. All managers of `organisation` share the id
 * `organisation.userId`.
 */
export const mainManagerOf = (userId: unknown) =>
  identities[String(userId)]?.org?.id === organisation.id ? organisation.userId : String(userId)

/** Adds a new service, which has to be reviewed. */
export function addService(fields: Partial<Service>) {
  const id = hashId(`practice/service/${services.length}/new`)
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
    ...fields,
    id,
    state: PENDING,
    auditOpinion: '',
    shareUrl: serviceUrl(id),
    orderNum: 0,
    createtime: minutesAgo(0),
  })
}

/** Forms in which users described a service that nobody offers yet. */
export const unmetNeeds: Record<string, string>[] = []
