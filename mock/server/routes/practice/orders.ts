import { accounts } from '../../../accounts.ts'
import { idOf, minutesAgo } from '../../data/common.ts'
import { addressesOf } from '../../data/practice/addresses.ts'
import { done, pagedBriefly, practised, sorry } from '../../data/practice/answers.ts'
import {
  ACCEPTED,
  ASKED,
  assignmentIn,
  assignmentOf,
  COMING,
  DISPATCHED,
  DONE,
  findOrder,
  FINISHED,
  ORDERED,
  orders,
  ordersFor,
  type Order,
} from '../../data/practice/orders.ts'
import { identities, speaksFor, volunteers, type Volunteer } from '../../data/practice/people.ts'
import { comesTo, EXPIRED, findService, managerOf, services } from '../../data/practice/services.ts'
import { picturesOf } from '../../data/practice/uploads.ts'
import { readerOf } from '../../requestFields.ts'
import { Refusal, type Call, type Family } from '../../server.ts'

/** Who can be sent for an order: account owners who are volunteers come first. */
function listCandidates() {
  const owners = volunteers.filter(({ userId }) => accounts.some(({ id }) => id === userId))
  return [...new Set([...owners, ...volunteers])].slice(0, 60)
}

const asCandidate = ({ id, userName, headImg, skill, volunteerType }: Volunteer, at: number) => ({
  id,
  userName,
  headImg,
  skill,
  volunteerType,
  briefIntr: at % 10 === 4 ? '周末有空' : '',
})

/** An order as lists have it, whose names change from row to row. */
function asRow({ id, service, status, score, reason, createtime }: Order, at: number) {
  const { name, coverImg, coverImg_s } = service
  return {
    id,
    coverImg,
    coverImg_s,
    score,
    ...(reason && { reason }),
    ...(at % 2 ? { name, orderState: status } : { serviceName: name, status: String(status) }),
    [at % 3 ? 'createtime' : 'createTime']: createtime,
  }
}

/** Whether the reader is the manager with that id. In a browser nobody says who asks. */
const managesAs = (call: Call, managerId: unknown) =>
  !readerOf(call) || managerOf(readerOf(call)) === managerOf(managerId)

/** A list for who manages offers. */
const managed = (names: string, find: (managerId: string) => object[]) => {
  const list = pagedBriefly(`isParty managerId ${names}`, ({ query }) =>
    find(managerOf(query.managerId)),
  )
  return (call: Call) =>
    managesAs(call, call.query.managerId) ? list(call) : new Refusal('管理员与当前用户不符')
}

/** Orders for a volunteer's own offers (type 1), and those for which somebody else's offer sent them. */
const listReceived = pagedBriefly('isParty volunteerId type', ({ query: { volunteerId, type } }) =>
  ordersFor(volunteerId)
    .filter(({ service }) => (service.volunteerId === volunteerId) === (type === '1'))
    .map((order, at) => ({
      ...asRow(order, at),
      userState: assignmentIn(order, volunteerId)!.state,
    })),
)

/** For whoever knows its id: pages don't rely on a platform that refuses. */
function showOrder(call: Call) {
  const order = findOrder(call.query.id)
  if (!order) return sorry('点单不存在')
  const { service, assignments, appraisal, userId: _user, reason: _reason, ...orderDetail } = order
  const { auditOpinion: _opinion, managerId: _manager, ...serviceDetail } = service
  return {
    ...done,
    serviceDetail,
    orderDetail,
    ...(assignments.length && { saList: assignments }),
    ...(appraisal && { summaryDetail: appraisal }),
  }
}

function add(call: Call) {
  const { serviceId, addressId, remarks } = call.query
  const service = findService(serviceId)
  const place = addressesOf(readerOf(call)).find(({ id }) => id === addressId)
  if (!readerOf(call)) return new Refusal('请先登录')
  if (!service) return new Refusal('服务不存在')
  if (!place) return new Refusal('地址不存在')
  if (!remarks) return sorry('请简单描述点单需求')
  if (service.state === EXPIRED || service.endTime < minutesAgo(0)) return sorry('服务已过期')
  if (!comesTo(service, place)) return sorry('该地址超出服务范围')
  const { regionFirst, regionSecond, regionThird, address } = place
  orders.unshift({
    id: idOf(`practice/order/${orders.length}`),
    service,
    userId: readerOf(call),
    bookUserName: place.userName,
    bookUserPhone: place.connectNumber,
    address: [regionFirst, regionSecond, regionThird, address].join(''),
    remarks: String(remarks),
    createtime: minutesAgo(0),
    distributeTime: '',
    status: ORDERED,
    score: 0,
    reason: '',
    assignments: [],
  })
  service.orderNum++
  return { ...done, msg: '点单成功' }
}

/** Moves an order on; those who do say which by `bookId`. */
const moving = (names: string, move: (order: Order, call: Call) => object) =>
  practised(`bookId ${names}`, (call) => {
    const order = findOrder(call.query.bookId)
    return order ? move(order, call) : new Refusal('点单不存在')
  })

function dispatch(order: Order, call: Call) {
  const { volunteerIds, managerId = readerOf(call) } = call.query
  const { org, vtGroup } = identities[readerOf(call)] ?? {}
  const ids = String(volunteerIds).split(',')
  const chosen = listCandidates().filter(({ id }) => ids.includes(id))
  if (!managesAs(call, managerId)) return new Refusal('管理员与当前用户不符')
  if (chosen.length !== ids.length) return new Refusal('志愿者不存在')
  const maySend = vtGroup || (org && org.orgType !== 4)
  if (!maySend || !managesAs(call, order.service.managerId)) return sorry('当前账号暂无派单权限')
  if (order.status !== ORDERED) return sorry('该点单已派单，请勿重复操作')
  const assignments = chosen.map((volunteer) => assignmentOf(volunteer))
  Object.assign(order, { assignments, status: DISPATCHED, distributeTime: minutesAgo(0) })
  return { ...done, msg: '派单成功' }
}

function accept(order: Order, call: Call) {
  const { volunteerId } = call.query
  const own = assignmentIn(order, volunteerId)
  if (!speaksFor(call, volunteerId)) return new Refusal('志愿者与当前用户不符')
  if (!own) return sorry('该点单未派给您')
  if (order.status === EXPIRED) return sorry('该点单已过期')
  if (own.state !== ASKED) return sorry('您已接单，请勿重复操作')
  Object.assign(own, { state: COMING, acceptTime: minutesAgo(0) })
  order.status = ACCEPTED
  return { ...done, msg: '接单成功' }
}

/** An order is finished when all who were sent are. */
function finish(order: Order, call: Call) {
  const { volunteerId } = call.query
  const own = assignmentIn(order, volunteerId)
  if (!speaksFor(call, volunteerId)) return new Refusal('志愿者与当前用户不符')
  if (!own) return sorry('该点单未派给您')
  if (own.state === ASKED) return sorry('请先接单')
  if (own.state === DONE) return sorry('您已结单，请勿重复操作')
  Object.assign(own, { state: DONE, finishTime: minutesAgo(0) })
  if (order.assignments.every(({ state }) => state === DONE)) order.status = FINISHED
  return { ...done, msg: '结单成功' }
}

const isStars = (value: unknown) => ['1', '2', '3', '4', '5'].includes(String(value))

function score(order: Order, call: Call) {
  const { score: stars } = call.query
  if (!isStars(stars)) return new Refusal('评分不正确')
  if (order.userId !== readerOf(call)) return sorry('只有点单人可以评分')
  if (order.status !== FINISHED) return sorry('服务尚未完成')
  if (order.score) return sorry('您已评分，请勿重复操作')
  order.score = Number(stars)
  return { ...done, msg: '评分成功' }
}

const SCORES = ['skillScore', 'attitudeScore', 'achievementScore', 'securityScore']

function appraise(order: Order, call: Call) {
  const { query } = call
  const pictures = picturesOf(query.fileIds)
  const scores = SCORES.map((name) => [name, Number(query[name])] as const)
  const total = scores.reduce((sum, [, stars]) => sum + stars * 5, 0)
  if (!managesAs(call, query.managerId)) return new Refusal('管理员与当前用户不符')
  if (!SCORES.every((name) => isStars(query[name]))) return new Refusal('评分不正确')
  if (Number(query.score) !== total) return new Refusal('综合评分不正确')
  if (!pictures) return new Refusal('图片不存在')
  if (!query.serviceComment) return sorry('请输入服务评价')
  const isParty = identities[readerOf(call)]?.org?.isParty === 1
  if (!isParty || !managesAs(call, order.service.managerId)) return sorry('当前账号暂无评单权限')
  if (order.status < FINISHED) return sorry('服务尚未完成')
  if (order.appraisal) return sorry('该点单已评单，请勿重复操作')
  order.appraisal = {
    ...Object.fromEntries(scores),
    score: total,
    serviceComment: query.serviceComment,
    suggestions: query.suggestions,
    files: pictures.map(({ path: filePath }) => ({ filePath })),
  }
  return { ...done, msg: '提交成功' }
}

/** Orders for services, from the first wish to the last word about them. */
export default {
  'GET practice/cpcapi/order/queryMyOrder': pagedBriefly('isParty', (call) =>
    orders.filter(({ userId }) => userId === readerOf(call)).map(asRow),
  ),
  'GET practice/cpcapi/order/queryMyService': managed('', (id) =>
    services
      .filter(({ managerId }) => managerId === id)
      .map(({ auditOpinion: reason, managerId: _manager, ...service }) => ({ ...service, reason })),
  ),
  'GET practice/cpcapi/order/queryDistribute': managed('userId', (id) =>
    orders.filter(({ service }) => service.managerId === id).map(asRow),
  ),
  'GET practice/cpcapi/order/queryToBeReceived': listReceived,
  'GET practice/cpcapi/order/queryMyAppraise': managed('', (id) =>
    orders
      .filter(({ service, status }) => service.managerId === id && status >= FINISHED)
      .map(asRow),
  ),
  'GET practice/cpcapi/order/queryOrderDeatil': practised('id', showOrder),

  'GET practice/cpcapi/order/addOrder': practised('serviceId addressId remarks isParty', add),
  'GET practice/cpcapi/order/assignVolunteers': pagedBriefly('serviceId', ({ query }) =>
    findService(query.serviceId) ? listCandidates().map(asCandidate) : [],
  ),
  'GET practice/cpcapi/order/assign': moving('volunteerIds', dispatch),
  'GET practice/cpcapi/order/acceptOrder': moving('volunteerId', accept),
  'GET practice/cpcapi/order/finishOrder': moving('volunteerId', finish),
  'GET practice/cpcapi/order/orderScore': moving('score', score),
  'GET practice/cpcapi/order/appraise': moving(
    `serviceComment suggestions ${SCORES.join(' ')} score managerId fileIds`,
    appraise,
  ),
} satisfies Family
