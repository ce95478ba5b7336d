/*
 * Lists the services that citizens can order, shows a single one, and accepts new services and
 * reports of unmet needs. The lists start from the approved entries of the shared `services`
 * array, and services leave through `toPublicService`, which strips the internal fields.
 * `createService` first checks the form, then the right to publish, then the end time, and only
 * then hands the record to `addService`.
 */
import { matchesKeywords, minutesAgo } from '../../data/common.ts'
import { APPROVED } from '../../data/practice/activities.ts'
import { dictionaryCodes } from '../../data/practice/areas.ts'
import { identities } from '../../data/practice/people.ts'
import {
  failure,
  handleListWithHasNext,
  pickTexts,
  requirePracticeFields,
  success,
} from '../../data/practice/responses.ts'
import {
  addService,
  findService,
  isOfferedIn,
  mainManagerOf,
  services,
  unmetNeeds,
  type Service,
} from '../../data/practice/services.ts'
import { userIdOf } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'

/** Removes the fields that only the manager of a service may see. */
const toPublicService = (service: Service) => {
  // The rest pattern copies the remaining fields into a new object and leaves the stored service
  // unchanged. A new internal field must be named here too, or it will be sent to the page.
  const { auditOpinion: _opinion, managerId: _manager, ...publicFields } = service
  return publicFields
}

/**
 * Filters again on every call, so that added services and changed states show up in the next
 * response.
 */
const getApprovedServices = () => services.filter(({ state }) => state === APPROVED)

/**
 * Service that `listServices` leaves out, as if it had just been deleted. The page that should contain the
 * service is one row short.
 */
const deletedService = services[5]

/**
 * `deletedService` is recognised by object identity, so the comparison has to happen before
 * `toPublicService` makes a copy. It becomes undefined instead of being filtered out, so it still
 * takes up a position in the list. An empty `serviceType` keeps all types.
 */
const listServices = handleListWithHasNext(
  'isParty serviceType lesseeId regionThirdCode regionLevel regionSecondCode regionFirstCode keyword',
  ({ query }) =>
    getApprovedServices()
      .filter(({ serviceType }) => !query.serviceType || serviceType === query.serviceType)
      .filter(
        (service) => isOfferedIn(service, query) && matchesKeywords(service.name, query.keyword),
      )
      .map((service) => (service === deletedService ? undefined : toPublicService(service))),
)

/** Whether the user may publish a service for the organisation or team in the form. */
function canPublish(request: MockRequest) {
  const { org, vtGroup } = identities[userIdOf(request)] ?? {}
  const { orgId, createrId, createrType } = request.form
  // A team member publishes under their own user id, with the team's id in `orgId`.
  if (createrType === '2') return vtGroup?.id === orgId && createrId === userIdOf(request)
  if (org?.id !== orgId || org?.orgType === 4) return false
  // An organisation publishes under the user id of its manager, and `createrType` must fit its
  // type: `orgType` 1 needs '3', 2 needs '4' and 3 needs '5'. A missing or zero type counts as 1.
  return createrId === org?.userId && createrType === String(2 + (org?.orgType || 1))
}

/** Parses the JSON text with the regions of a service. Returns an empty list if the text is invalid. */
function parseRegions(json: unknown): Service['regions'] {
  try {
    // A single region object becomes a list of one, and an array stays as it is. The text 'null'
    // gives `[null]`, which is why the check in `createService` uses `region?.`.
    return [JSON.parse(String(json))].flat()
  } catch {
    return []
  }
}

function createService(request: MockRequest) {
  const { form } = request
  const endTime = String(form.endTimeStr)
  const regions = parseRegions(form.areaJson)
  if (!userIdOf(request)) return new Rejection('请先登录')
  if (!dictionaryCodes(8).includes(String(form.serviceType))) {
    return new Rejection('服务类型不存在')
  }
  // The fixed width, with the largest unit first, makes the later comparison with the current time
  // work on plain text. Seconds must be 00.
  if (!/^\d{4}-\d\d-\d\d \d\d:\d\d:00$/.test(endTime)) return new Rejection('时间格式错误')
  if (!regions.length || !regions.every((region) => region?.regionFirstCode)) {
    return new Rejection('服务区域不正确')
  }
  if (!canPublish(request)) return failure('暂无发布权限')
  if (endTime < minutesAgo(0)) return failure('服务过期时间不能早于当前时间')
  // For a team, `orgId` and `orgName` are also stored as `teamId` and `volunteerName`. Through
  // `teamId`, the lists by volunteer and by organisation can find the service under the team's id.
  const isByTeam = form.createrType === '2'
  addService({
    ...pickTexts(
      request,
      'name',
      'contacts',
      'contactNumber',
      'serviceObj',
      'summary',
      'serviceType',
      'orgId',
      'orgName',
      'coverImg',
      'serviceScale',
      'serviceTime',
    ),
    endTime,
    regions,
    createrType: Number(form.createrType),
    readyTime: Number(form.readyTime ?? 0),
    coverImg_s: String(form.coverImg),
    managerId: mainManagerOf(form.createrId),
    ...(isByTeam && { teamId: String(form.orgId), volunteerName: form.orgName }),
  })
  // The lists include the new service only while its state is `APPROVED`.
  return { ...success, msg: '提交成功，请等待审核' }
}

function addUnmetNeed(request: MockRequest) {
  // Stores just these five texts. The route also requires the names and codes of the regions, but
  // they aren't kept.
  unmetNeeds.push(
    pickTexts(request, 'connects', 'connectNumber', 'content', 'lesseeId', 'regionLevel'),
  )
  return { ...success, msg: '感谢您的反馈' }
}

/** Services that volunteers, teams and organisations offer. */
export default {
  'GET practice/cpcapi/order/queryServiceList': listServices,
  'GET practice/cpcapi/order/queryServiceByVolId': handleListWithHasNext(
    'isParty volunteerId',
    ({ query }) =>
      getApprovedServices()
        .filter(({ volunteerId, teamId }) =>
          [volunteerId, teamId].includes(String(query.volunteerId)),
        )
        .map(toPublicService),
  ),
  'GET practice/cpcapi/order/queryServiceByOrgId': handleListWithHasNext(
    'isParty orgId userId',
    ({ query }) =>
      getApprovedServices()
        .filter(({ orgId, teamId }) => [orgId, teamId].includes(String(query.orgId)))
        .map(toPublicService),
  ),
  'GET practice/cpcapi/order/queryServiceDetail': requirePracticeFields('id', ({ query }) => {
    const service = findService(query.id)
    return service ? { ...success, data: toPublicService(service) } : failure('该服务已下线')
  }),
  'POST practice/cpcapi/order/createService': requirePracticeFields(
    'name contacts contactNumber serviceObj summary serviceTime serviceType endTimeStr coverImg createrType createrId creater orgId orgName areaJson serviceScale',
    createService,
  ),
  'GET practice/cpcapi/order/addFeedback': requirePracticeFields(
    'connects connectNumber content lesseeId regionLevel regionFirst regionFirstCode regionSecond regionSecondCode regionThird regionThirdCode',
    addUnmetNeed,
  ),
} satisfies Routes
