import { minutesAgo } from '../../data/common.ts'
import { APPROVED } from '../../data/practice/activities.ts'
import { done, pagedBriefly, practised, sorry, textsOf } from '../../data/practice/answers.ts'
import { codesOf } from '../../data/practice/areas.ts'
import { identities, isNamed } from '../../data/practice/people.ts'
import {
  comesTo,
  findService,
  managerOf,
  offer,
  services,
  unmetNeeds,
  type Service,
} from '../../data/practice/services.ts'
import { readerOf } from '../../requestFields.ts'
import { Refusal, type Call, type Family } from '../../server.ts'

/** A service as everybody sees it. */
const asOffer = ({ auditOpinion: _opinion, managerId: _manager, ...service }: Service) => service

const approved = () => services.filter(({ state }) => state === APPROVED)
const takenBack = services[5]

const listOffers = pagedBriefly(
  'isParty serviceType lesseeId regionThirdCode regionLevel regionSecondCode regionFirstCode keyword',
  ({ query }) =>
    approved()
      .filter(({ serviceType }) => !query.serviceType || serviceType === query.serviceType)
      .filter((service) => comesTo(service, query) && isNamed(service.name, query.keyword))
      .map((service) => (service === takenBack ? undefined : asOffer(service))),
)

/** Whether the reader may publish under the name that the form gives. */
function publishes(call: Call) {
  const { org, vtGroup } = identities[readerOf(call)] ?? {}
  const { orgId, createrId, createrType } = call.form
  if (createrType === '2') return vtGroup?.id === orgId && createrId === readerOf(call)
  if (org?.id !== orgId || org?.orgType === 4) return false
  return createrId === org?.userId && createrType === String(2 + (org?.orgType || 1))
}

function regionsIn(json: unknown): Service['regions'] {
  try {
    return [JSON.parse(String(json))].flat()
  } catch {
    return []
  }
}

function create(call: Call) {
  const { endTimeStr, areaJson, createrType, createrId, readyTime, ...form } = call.form
  const endTime = String(endTimeStr)
  const regions = regionsIn(areaJson)
  if (!readerOf(call)) return new Refusal('请先登录')
  if (!codesOf(8).includes(String(form.serviceType))) return new Refusal('服务类型不存在')
  if (!/^\d{4}-\d\d-\d\d \d\d:\d\d:00$/.test(endTime)) return new Refusal('时间格式错误')
  if (!regions.length || !regions.every((region) => region?.regionFirstCode)) {
    return new Refusal('服务区域不正确')
  }
  if (!publishes(call)) return sorry('暂无发布权限')
  if (endTime < minutesAgo(0)) return sorry('服务过期时间不能早于当前时间')
  const isTeam = createrType === '2'
  offer({
    ...textsOf(call, 'name', 'contacts', 'contactNumber', 'serviceObj', 'summary', 'serviceType'),
    ...textsOf(call, 'orgId', 'orgName', 'coverImg', 'serviceScale', 'serviceTime'),
    endTime,
    regions,
    createrType: Number(createrType),
    readyTime: Number(readyTime ?? 0),
    coverImg_s: String(form.coverImg),
    managerId: managerOf(createrId),
    ...(isTeam && { teamId: String(form.orgId), volunteerName: form.orgName }),
  })
  return { ...done, msg: '提交成功，请等待审核' }
}

function addNeed(call: Call) {
  unmetNeeds.push(textsOf(call, 'connects', 'connectNumber', 'content', 'lesseeId', 'regionLevel'))
  return { ...done, msg: '感谢您的反馈' }
}

/** What organisations, teams and volunteers of the civilisation practice do for who orders it. */
export default {
  'GET practice/cpcapi/order/queryServiceList': listOffers,
  'GET practice/cpcapi/order/queryServiceByVolId': pagedBriefly(
    'isParty volunteerId',
    ({ query }) =>
      approved()
        .filter(({ volunteerId, teamId }) =>
          [volunteerId, teamId].includes(String(query.volunteerId)),
        )
        .map(asOffer),
  ),
  'GET practice/cpcapi/order/queryServiceByOrgId': pagedBriefly(
    'isParty orgId userId',
    ({ query }) =>
      approved()
        .filter(({ orgId, teamId }) => [orgId, teamId].includes(String(query.orgId)))
        .map(asOffer),
  ),
  'GET practice/cpcapi/order/queryServiceDetail': practised('id', ({ query }) => {
    const service = findService(query.id)
    return service ? { ...done, data: asOffer(service) } : sorry('该服务已下线')
  }),
  'POST practice/cpcapi/order/createService': practised(
    'name contacts contactNumber serviceObj summary serviceTime serviceType endTimeStr coverImg createrType createrId creater orgId orgName areaJson serviceScale',
    create,
  ),
  'GET practice/cpcapi/order/addFeedback': practised(
    'connects connectNumber content lesseeId regionLevel regionFirst regionFirstCode regionSecond regionSecondCode regionThird regionThirdCode',
    addNeed,
  ),
} satisfies Family
