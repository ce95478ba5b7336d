import { accounts } from '../../../accounts.ts'
import { idOf } from '../../data/common.ts'
import { findMember } from '../../data/members.ts'
import { approved } from '../../data/practice/activities.ts'
import { done, paged, practised, sorry } from '../../data/practice/answers.ts'
import { areas, groups, tree } from '../../data/practice/areas.ts'
import { shows } from '../../data/practice/contents.ts'
import { identities, messages, organisation } from '../../data/practice/people.ts'
import { services } from '../../data/practice/services.ts'
import { tasks } from '../../data/practice/tasks.ts'
import { keepPicture } from '../../data/practice/uploads.ts'
import { wishes } from '../../data/practice/wishes.ts'
import { webPage } from '../../html.ts'
import { asked, readerOf } from '../../requestFields.ts'
import { Refusal, type Call, type Family } from '../../server.ts'
import { signatureOf } from '../../signature.ts'

/** What the host app adds to a call, with its signature: only the media centre's secret makes that. */
function complete({ site, json }: Call) {
  const { data, ...phone } = json
  const fields = {
    currentTimeMillis: Date.now(),
    siteId: site!.siteId,
    versionName: '5.2.0',
    platform: 'android',
    ...phone,
    ...(data as object),
  }
  return { ...fields, signature: signatureOf(fields, site!.clientSign) }
}

/** The host app binds a phone in a screen of its own. */
function bindPhone({ site, json }: Call) {
  const member = findMember(site!, json.id)
  if (!member) return sorry('请先登录')
  member.phone = String(json.phone)
  return done
}

/** The platform knows people by their phone. */
function identify({ query }: Call) {
  const owner = accounts.find(({ id }) => id === query.userId)
  if (owner && owner.phone !== query.phone) return sorry('手机号与用户不符')
  return { ...done, ...identities[String(query.userId)] }
}

/** Something that a message of that code can be about. */
function contentOf(msgCode: string) {
  if (msgCode.startsWith('active')) return approved()[0]!.id
  if (msgCode.startsWith('show')) return shows[0]!.id
  if (msgCode.endsWith('practical_task')) {
    const isGiven = msgCode === 'commit_practical_task'
    return tasks.find(({ orgId }) => (orgId === organisation.id) === isGiven)!.id
  }
  if (/order|arrange/.test(msgCode)) return services[1]!.id
  return msgCode.startsWith('wish') ? wishes[0]!.id : idOf(msgCode)
}

const listMessages = paged('userId', (call) =>
  (messages[readerOf(call)] ?? []).map((message) => ({
    ...message,
    contentId: message.contentId && contentOf(message.msgCode),
    bizId: message.msgCode.startsWith('love') ? '' : contentOf(message.msgCode),
  })),
)

function readMessages(call: Call) {
  for (const message of messages[readerOf(call)] ?? []) message.isRead = 1
  return done
}

const upload = practised('userId', (call) => {
  const { files, file } = call.form
  const kept = [files ?? file].flat().filter((one) => one instanceof Blob)
  if (!kept.length) return new Refusal('没有文件')
  if (!asked(call).lesseeId) return sorry('缺少所属地区')
  return file ? { ...done, path: keepPicture(file).path } : { ...done, list: kept.map(keepPicture) }
})

/** The civilisation practice's platform: what all of its pages need. */
export default {
  'POST /native/publicParams': complete,
  'POST /native/phone': bindPhone,

  'GET practice/cpcdr/json/arealist.json': () => ({ areas }),
  'GET practice/cpcdr/json/areajson.json': () => ({ areas: tree }),
  'GET practice/cpcapi/common/getDicProperties': practised('type', () => ({
    ...done,
    list: groups,
  })),
  'GET practice/cpcapi/user/getCpcUserInfo': practised('phone userId', identify),

  'POST practice/memberapi/api/msg/getUserMsgList': listMessages,
  'POST practice/memberapi/api/msg/readMsg': practised('', readMessages),

  'POST practice/cpcapi/file/uploadFile': upload,
  'POST practice/cpcapi/activity/uploadActivityCover': upload,
  'POST practice/cpcapi/order/uploadServiceCover': upload,
  'POST practice/cpcapi/order/uploadSummaryAttach': upload,

  'GET practice/html/Volunteers.html': () =>
    webPage(
      '申请志愿者服务协议',
      '志愿服务出于自愿，不计报酬。请如实填写信息，按时到岗，注意安全。',
    ),
  'GET www/practice/index.html': () =>
    webPage('新时代文明实践', '身边的活动、阵地和志愿者，都在这里。'),
  'GET www/practice/guide.html': () =>
    webPage('农耕文化馆游玩攻略', '插秧请穿旧鞋，周末上午人少。'),
  'GET www/practice/rules.html': () =>
    webPage('山货集市公约', '明码标价，不缺斤少两，收摊带走垃圾。'),
  'GET www/practice/tour.html': () => webPage('滨江非遗工坊全景', '站在工坊中间，四处看看。'),
} satisfies Family
