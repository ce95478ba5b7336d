/*
 * Plays the shared part of the civilisation practice: signed parameters, areas, the user's
 * identity, messages and uploads. Most handlers are wrapped by `practised` or `paged`, which take
 * the names of a call's parameters, and answer with `done` or `sorry`. Messages are shared state:
 * reading them changes the same records that the list is made from. Four upload paths share one
 * handler, which records its files in an exported map.
 */
import { accounts } from '../accounts.ts'
import { asked, readerOf } from '../asked.ts'
import { Refusal, type Call, type Family } from '../centre.ts'
import { signatureOf } from '../signature.ts'
import { webPage } from '../webPage.ts'
import { idOf } from './records/common.ts'
import { activities } from './records/practice/activities.ts'
import { done, paged, practised, sorry } from './records/practice/answers.ts'
import { areas, groups, tree } from './records/practice/areas.ts'
import { shows, wishes } from './records/practice/contents.ts'
import { identities, messages } from './records/practice/people.ts'
import { keepFile } from './records/uploads.ts'

/** What the host app adds to a call, with its signature: only the media centre's secret makes that. */
function complete({ site, json }: Call) {
  const { data, ...phone } = json
  // Later spreads win: what the phone sends replaces the defaults, and `data` replaces both. A
  // call without `data` adds nothing here.
  const fields = {
    ...{ currentTimeMillis: Date.now(), siteId: site!.siteId },
    ...{ versionName: '5.2.0', platform: 'android' },
    ...phone,
    ...(data as object),
  }
  // Signed last, because the signature has to cover the merged fields; it isn't itself among them.
  return { ...fields, signature: signatureOf(fields, site!.clientSign) }
}

/** The platform knows people by their phone. */
function identify({ query }: Call) {
  const owner = accounts.find(({ id }) => id === query.userId)
  if (owner && owner.phone !== query.phone) return sorry('手机号与用户不符')
  // Spreading a missing identity adds nothing, so somebody without one still gets a plain success.
  return { ...done, ...identities[String(query.userId)] }
}

/** Something that a message of that code can be about. */
function contentOf(msgCode: string) {
  // The first entry stands for its whole kind, so these lists must not be empty. A code with none
  // of the three prefixes gets an id made from the code itself.
  if (msgCode.startsWith('active')) return activities[0]!.id
  if (msgCode.startsWith('show')) return shows[0]!.id
  return msgCode.startsWith('wish') ? wishes[0]!.id : idOf(msgCode)
}

/**
 * A message without a `contentId` keeps it empty; otherwise the id is replaced by one that fits
 * its code. `bizId` is filled even then, except for codes that start with `love`.
 */
const listMessages = paged('userId', (call) =>
  (messages[readerOf(call)] ?? []).map((message) => ({
    ...message,
    contentId: message.contentId && contentOf(message.msgCode),
    bizId: message.msgCode.startsWith('love') ? '' : contentOf(message.msgCode),
  })),
)

function readMessages(call: Call) {
  // Marks the stored records themselves, so the next list shows them as read. A reader without
  // messages gets a success too.
  for (const message of messages[readerOf(call)] ?? []) message.isRead = 1
  return done
}

/** Pictures that were uploaded, by their ids. */
export const uploaded = new Map<string, string>()

function keep(file: unknown) {
  const path = keepFile(file)
  const id = idOf(path)
  uploaded.set(id, path)
  return { id, path }
}

const upload = practised('userId', (call) => {
  const { files, file } = call.form
  // Takes one file or several alike and drops whatever isn't a Blob, such as a text field of the
  // same name.
  const kept = [files ?? file].flat().filter((one) => one instanceof Blob)
  if (!kept.length) return new Refusal('没有文件')
  // Both checks come before `keep`, so a call that fails here stores nothing.
  if (!asked(call).lesseeId) return sorry('缺少所属地区')
  // The answer follows the field's name: `file` gets a bare path, `files` a list of ids and paths.
  return file ? { ...done, path: keep(file).path } : { ...done, list: kept.map(keep) }
})

/** The civilisation practice's platform: what all of its pages need. */
export default {
  'POST /native/publicParams': complete,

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

  'GET www/practice/index.html': () =>
    webPage('新时代文明实践', '身边的活动、阵地和志愿者，都在这里。'),
} satisfies Family
