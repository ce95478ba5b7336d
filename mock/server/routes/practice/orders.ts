/*
 * Takes an order for a service through its life by changing the shared `orders` array. The status
 * moves from ORDERED to DISPATCHED when a manager assigns volunteers, to ACCEPTED when a volunteer
 * accepts, and to FINISHED when every assignment is done; rating and appraisal are possible only
 * after that. Each volunteer's progress is kept in an assignment within the order. The handlers
 * for these steps do all their checks before the first change, so a refused request leaves the
 * order as it was. Lists for managers go through the main manager of the requested user, so users
 * with the same main manager see the same rows.
 */
import { accounts } from '../../../accounts.ts'
import { hashId, minutesAgo } from '../../data/common.ts'
import { addressesOf } from '../../data/practice/addresses.ts'
import {
  ACCEPTED,
  ASSIGNMENT_ACCEPTED,
  ASSIGNMENT_DONE,
  ASSIGNMENT_PENDING,
  createAssignment,
  DISPATCHED,
  findAssignment,
  findOrder,
  FINISHED,
  ORDERED,
  orders,
  ordersAssignedTo,
  type Order,
} from '../../data/practice/orders.ts'
import { canActAs, identities, volunteers, type Volunteer } from '../../data/practice/people.ts'
import {
  failure,
  handleListWithHasNext,
  requirePracticeFields,
  success,
} from '../../data/practice/responses.ts'
import {
  EXPIRED,
  findService,
  isOfferedIn,
  mainManagerOf,
  services,
} from '../../data/practice/services.ts'
import { findImages } from '../../data/practice/uploads.ts'
import { userIdOf } from '../../requestFields.ts'
import { Rejection, type Handler, type MockRequest, type Routes } from '../../server.ts'

/** Returns the volunteers who can be assigned to an order. The mock phone's users come first. */
function findCandidates() {
  // Volunteers whose user is one of the mock accounts, so that someone who can log in is available
  // to accept orders.
  const owners = volunteers.filter(({ userId }) => accounts.some(({ id }) => id === userId))
  // The Set drops the second occurrence of each owner and keeps the first, at the front. With two
  // owners, 58 others fill the remaining places. `assignVolunteers` uses this list too, so only
  // volunteers from it can be assigned.
  return [...new Set([...owners, ...volunteers])].slice(0, 60)
}

const toCandidateRow = (volunteer: Volunteer, index: number) => {
  const { id, userName, headImg, skill, volunteerType } = volunteer
  // Gives every tenth candidate an introduction, starting with the fifth (indexes 4, 14, 24), and
  // leaves it empty for the others.
  const briefIntr = index % 10 === 4 ? '周末有空' : ''
  return { id, userName, headImg, skill, volunteerType, briefIntr }
}

/**
 * Converts an order to a row of a list. As on the platform, some fields have different names in different
 * rows: `createtime` or `createTime`, for example.
 */
function toRow({ id, service, status, score, reason, createtime }: Order, index: number) {
  // The index is the position in the filtered list, so the names vary from row to row. Row 3 has
  // `name`, a numeric `orderState` and `createTime`; row 4 has `serviceName`, `status` as text and
  // `createtime`. An empty `reason` is left out.
  const { name, coverImg, coverImg_s } = service
  return {
    id,
    coverImg,
    coverImg_s,
    score,
    ...(reason && { reason }),
    ...(index % 2 ? { name, orderState: status } : { serviceName: name, status: String(status) }),
    [index % 3 ? 'createtime' : 'createTime']: createtime,
  }
}

/**
 * Whether the user manages the same services as the user `managerId`. Requests without a user id are always
 * accepted.
 */
const canManageFor = (request: MockRequest, managerId: unknown) =>
  !userIdOf(request) || mainManagerOf(userIdOf(request)) === mainManagerOf(managerId)

/**
 * Creates the handler of a list for managers of services, such as the orders for their services. Rejects
 * requests for the list of another manager.
 *
 * @param findRows returns the list for the id of a manager
 */
function handleManagerList(names: string, findRows: (managerId: string) => object[]): Handler {
  // Replaces the requested manager by their main manager before searching, since the rows are
  // compared with the `managerId` of a service.
  const handleManager = handleListWithHasNext(`isParty managerId ${names}`, ({ query }) =>
    findRows(mainManagerOf(query.managerId)),
  )
  // Checks the manager before calling the inner handler, so no rows are collected for a request
  // that is rejected.
  return (request) =>
    canManageFor(request, request.query.managerId)
      ? handleManager(request)
      : new Rejection('管理员与当前用户不符')
}

/**
 * Lists the orders that are assigned to a volunteer: those for the volunteer's own services (`type` 1), or
 * those for the services of others.
 */
const listAssignedOrders = handleListWithHasNext(
  'isParty volunteerId type',
  ({ query: { volunteerId, type } }) =>
    ordersAssignedTo(volunteerId)
      .filter(({ service }) => (service.volunteerId === volunteerId) === (type === '1'))
      .map((order, index) => ({
        ...toRow(order, index),
        userState: findAssignment(order, volunteerId)!.state,
      })),
)

/** Returns an order without checking who the user is. The pages must decide which parts each user may see. */
function showOrder(request: MockRequest) {
  const order = findOrder(request.query.id)
  if (!order) return failure('点单不存在')
  // Splits the order into the parts of the response. The ids of the user and the manager and the
  // review texts are taken out, so neither detail object contains them.
  const { service, assignments, appraisal, userId: _user, reason: _reason, ...orderDetail } = order
  const { auditOpinion: _opinion, managerId: _manager, ...serviceDetail } = service
  // `saList` and `summaryDetail` are missing, not empty, until volunteers are assigned and the
  // order is appraised.
  return {
    ...success,
    serviceDetail,
    orderDetail,
    ...(assignments.length && { saList: assignments }),
    ...(appraisal && { summaryDetail: appraisal }),
  }
}

function addOrder(request: MockRequest) {
  const { serviceId, addressId, remarks } = request.query
  const service = findService(serviceId)
  // Searches only the addresses of the current user, so the id of someone else's address counts as
  // unknown.
  const address = addressesOf(userIdOf(request)).find(({ id }) => id === addressId)
  if (!userIdOf(request)) return new Rejection('请先登录')
  if (!service) return new Rejection('服务不存在')
  if (!address) return new Rejection('地址不存在')
  if (!remarks) return failure('请简单描述点单需求')
  // A service can be over in two ways: by its state, or because its end has passed. The times are
  // compared directly, so `endTime` needs the format that `minutesAgo` returns, and that format
  // must sort by time.
  if (service.state === EXPIRED || service.endTime < minutesAgo(0)) return failure('服务已过期')
  if (!isOfferedIn(service, address)) return failure('该地址超出服务范围')
  const { regionFirst, regionSecond, regionThird } = address
  // Copies the address into the order as text, so later changes to the address don't affect it.
  // The service, in contrast, is stored as a reference. A `score` of 0 means that the user hasn't
  // rated the order yet, which `rateOrder` relies on.
  orders.unshift({
    id: hashId(`practice/order/${orders.length}`),
    service,
    userId: userIdOf(request),
    bookUserName: address.userName,
    bookUserPhone: address.connectNumber,
    address: [regionFirst, regionSecond, regionThird, address.address].join(''),
    remarks: String(remarks),
    createtime: minutesAgo(0),
    distributeTime: '',
    status: ORDERED,
    score: 0,
    reason: '',
    assignments: [],
  })
  // Changes the same object that the new order refers to, so the count is also up to date in that
  // order's service.
  service.orderNum++
  return { ...success, msg: '点单成功' }
}

/** Creates a handler for a request about the order whose id is in `bookId`. */
const handleOrder = (names: string, handler: (order: Order, request: MockRequest) => object) =>
  requirePracticeFields(`bookId ${names}`, (request) => {
    // Looks up the order once for all steps after the purchase, so their handlers can assume that
    // it exists.
    const order = findOrder(request.query.bookId)
    return order ? handler(order, request) : new Rejection('点单不存在')
  })

function assignVolunteers(order: Order, request: MockRequest) {
  // If the request names no manager, the current user takes that role.
  const { volunteerIds, managerId = userIdOf(request) } = request.query
  // A user without an identity gets an empty object, so both values are undefined and the
  // permission check below fails.
  const { org, vtGroup } = identities[userIdOf(request)] ?? {}
  const ids = String(volunteerIds).split(',')
  const chosenVolunteers = findCandidates().filter(({ id }) => ids.includes(id))
  if (!canManageFor(request, managerId)) return new Rejection('管理员与当前用户不符')
  // Comparing the numbers finds unknown and repeated ids alike: 'a,a' has two ids but matches one
  // volunteer. An empty text counts as one id that matches nobody.
  if (chosenVolunteers.length !== ids.length) return new Rejection('志愿者不存在')
  // Volunteer groups can assign, and so can organisations, except those whose `orgType` is 4.
  const canAssign = vtGroup || (org && org.orgType !== 4)
  // The check above covers the manager named in the request; this one covers the manager of the
  // ordered service. Both are needed, since the request could name the user's own manager for an
  // order of somebody else.
  if (!canAssign || !canManageFor(request, order.service.managerId)) {
    return failure('当前账号暂无派单权限')
  }
  // Volunteers are assigned only once. A second assignment would replace the list and lose what
  // the first volunteers have already accepted or finished.
  if (order.status !== ORDERED) return failure('该点单已派单，请勿重复操作')
  order.assignments = chosenVolunteers.map((volunteer) => createAssignment(volunteer))
  order.status = DISPATCHED
  order.distributeTime = minutesAgo(0)
  return { ...success, msg: '派单成功' }
}

function acceptOrder(order: Order, request: MockRequest) {
  const { volunteerId } = request.query
  const assignment = findAssignment(order, volunteerId)
  // Checked before the assignment, so a request on behalf of another volunteer doesn't reveal
  // whether the order is assigned to them.
  if (!canActAs(request, volunteerId)) return new Rejection('志愿者与当前用户不符')
  if (!assignment) return failure('该点单未派给您')
  if (order.status === EXPIRED) return failure('该点单已过期')
  // Any state other than pending means that this volunteer has accepted before, including when the
  // work is done.
  if (assignment.state !== ASSIGNMENT_PENDING) return failure('您已接单，请勿重复操作')
  assignment.state = ASSIGNMENT_ACCEPTED
  assignment.acceptTime = minutesAgo(0)
  // The first volunteer to accept moves the whole order on, even if others are still pending.
  // Their own assignments stay pending until they accept too.
  order.status = ACCEPTED
  return { ...success, msg: '接单成功' }
}

/** Finishes a volunteer's assignment. The order is finished when all its assignments are. */
function finishAssignment(order: Order, request: MockRequest) {
  const { volunteerId } = request.query
  const assignment = findAssignment(order, volunteerId)
  if (!canActAs(request, volunteerId)) return new Rejection('志愿者与当前用户不符')
  if (!assignment) return failure('该点单未派给您')
  // Together with the next check, this leaves only accepted assignments, so a volunteer can
  // neither skip accepting nor finish twice.
  if (assignment.state === ASSIGNMENT_PENDING) return failure('请先接单')
  if (assignment.state === ASSIGNMENT_DONE) return failure('您已结单，请勿重复操作')
  assignment.state = ASSIGNMENT_DONE
  assignment.finishTime = minutesAgo(0)
  // Must come after the change above, or this volunteer's own assignment would still count as
  // open. With two volunteers, the first to finish leaves the status unchanged and the second sets
  // it to FINISHED.
  if (order.assignments.every(({ state }) => state === ASSIGNMENT_DONE)) order.status = FINISHED
  return { ...success, msg: '结单成功' }
}

/**
 * Compares texts, so only whole stars are valid: '0', '6', '4.5' and '05' all fail.
 */
const isStarRating = (value: unknown) => ['1', '2', '3', '4', '5'].includes(String(value))

/** Saves the rating by the user who ordered the service. */
function rateOrder(order: Order, request: MockRequest) {
  const { score } = request.query
  if (!isStarRating(score)) return new Rejection('评分不正确')
  if (order.userId !== userIdOf(request)) return failure('只有点单人可以评分')
  if (order.status !== FINISHED) return failure('服务尚未完成')
  // Works because a valid rating is at least 1, so 0 can only mean that there is none.
  if (order.score) return failure('您已评分，请勿重复操作')
  order.score = Number(score)
  return { ...success, msg: '评分成功' }
}

/**
 * The names serve three purposes: required request fields, keys to read from the query, and keys
 * of the saved appraisal. A new entry would also raise the highest possible total.
 */
const SCORE_FIELDS = ['skillScore', 'attitudeScore', 'achievementScore', 'securityScore']

/** Saves the appraisal by the organisation that manages the service. */
function appraiseOrder(order: Order, request: MockRequest) {
  const { query } = request
  const images = findImages(query.fileIds)
  const scores = SCORE_FIELDS.map((name) => [name, Number(query[name])] as const)
  // Each star is worth 5 points, so four ratings give between 20 and 100. Ratings of 5, 4, 4 and 3
  // are 16 stars and give 80.
  const total = scores.reduce((sum, [, stars]) => sum + stars * 5, 0)
  if (!canManageFor(request, query.managerId)) return new Rejection('管理员与当前用户不符')
  // The total above is calculated from unchecked values and can be NaN. This check comes before
  // the comparison of the totals, so an invalid rating is reported as such and not as a wrong
  // total.
  if (!SCORE_FIELDS.every((name) => isStarRating(query[name]))) return new Rejection('评分不正确')
  if (Number(query.score) !== total) return new Rejection('综合评分不正确')
  if (!images) return new Rejection('图片不存在')
  if (!query.serviceComment) return failure('请输入服务评价')
  // Only users whose organisation has `isParty` set to 1 can appraise; having the same main
  // manager as the service isn't enough.
  const isParty = identities[userIdOf(request)]?.org?.isParty === 1
  if (!isParty || !canManageFor(request, order.service.managerId)) {
    return failure('当前账号暂无评单权限')
  }
  // Relies on the numeric order of the statuses: FINISHED and anything above it qualifies. The
  // list from `queryMyAppraise` uses the same limit, so it contains no order that is refused here
  // for its status.
  if (order.status < FINISHED) return failure('服务尚未完成')
  if (order.appraisal) return failure('该点单已评单，请勿重复操作')
  // Saves the recalculated total, which equals the submitted one at this point. Its presence
  // blocks a second appraisal and makes `showOrder` return `summaryDetail`. Of the images, only
  // the paths are kept.
  order.appraisal = {
    ...Object.fromEntries(scores),
    score: total,
    serviceComment: query.serviceComment,
    suggestions: query.suggestions,
    files: images.map(({ path }) => ({ filePath: path })),
  }
  return { ...success, msg: '提交成功' }
}

/** Orders for services: users place them, managers assign volunteers, and both rate the result. */
export default {
  'GET practice/cpcapi/order/queryMyOrder': handleListWithHasNext('isParty', (request) =>
    orders.filter(({ userId }) => userId === userIdOf(request)).map(toRow),
  ),
  'GET practice/cpcapi/order/queryMyService': handleManagerList('', (managerId) =>
    services
      .filter((service) => service.managerId === managerId)
      .map(({ auditOpinion: reason, managerId: _manager, ...service }) => ({ ...service, reason })),
  ),
  'GET practice/cpcapi/order/queryDistribute': handleManagerList('userId', (managerId) =>
    orders.filter(({ service }) => service.managerId === managerId).map(toRow),
  ),
  'GET practice/cpcapi/order/queryToBeReceived': listAssignedOrders,
  'GET practice/cpcapi/order/queryMyAppraise': handleManagerList('', (managerId) =>
    orders
      .filter(({ service, status }) => service.managerId === managerId && status >= FINISHED)
      .map(toRow),
  ),
  'GET practice/cpcapi/order/queryOrderDeatil': requirePracticeFields('id', showOrder),

  'GET practice/cpcapi/order/addOrder': requirePracticeFields(
    'serviceId addressId remarks isParty',
    addOrder,
  ),
  'GET practice/cpcapi/order/assignVolunteers': handleListWithHasNext('serviceId', ({ query }) =>
    findService(query.serviceId) ? findCandidates().map(toCandidateRow) : [],
  ),
  'GET practice/cpcapi/order/assign': handleOrder('volunteerIds', assignVolunteers),
  'GET practice/cpcapi/order/acceptOrder': handleOrder('volunteerId', acceptOrder),
  'GET practice/cpcapi/order/finishOrder': handleOrder('volunteerId', finishAssignment),
  'GET practice/cpcapi/order/orderScore': handleOrder('score', rateOrder),
  'GET practice/cpcapi/order/appraise': handleOrder(
    `serviceComment suggestions ${SCORE_FIELDS.join(' ')} score managerId fileIds`,
    appraiseOrder,
  ),
} satisfies Routes
