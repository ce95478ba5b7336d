import { accounts } from '../../../accounts.ts'
import { idOf, minutesAgo, today } from '../../data/common.ts'
import {
  done,
  PAGE,
  listed,
  practised,
  recordOf,
  sorry,
  textsOf,
} from '../../data/practice/answers.ts'
import { identities, isNamed, type Identity } from '../../data/practice/people.ts'
import {
  findTask,
  receiversOf,
  sendTo,
  tasks,
  types,
  type Feedback,
  type Send,
  type Task,
  type TaskFile,
} from '../../data/practice/tasks.ts'
import { keepFile } from '../../data/uploads.ts'
import { asked, readerOf } from '../../requestFields.ts'
import { Refusal, type Call, type Family } from '../../server.ts'

type Organisation = NonNullable<Identity['org']>

/** Answers who manages an organisation, and is known by their phone alone. */
const managed = (names: string, answer: (call: Call, org: Organisation) => object) =>
  practised(`phone ${names}`, (call) => {
    const owner = accounts.find(({ phone }) => phone === asked(call).phone)
    if (!owner || ![owner.id, ''].includes(readerOf(call))) return new Refusal('手机号与用户不符')
    const { org } = identities[owner.id] ?? {}
    return org && org.orgType !== 4 ? answer(call, org) : new Refusal('当前用户没有任务权限')
  })

const isPicture = ({ fileType }: TaskFile) => fileType === 1

/** The list of attachments has the pictures, too. */
const shownFeedback = ({ files, ...feedback }: Feedback) => ({
  ...feedback,
  feedbackImgList: files.filter(isPicture),
  feedbackAttachList: files,
})

const hasAnswered = ({ feedbackList }: Send) => (feedbackList.length ? 1 : 0)

const isOver = ({ endTime }: Pick<Task, 'endTime'>) => endTime < minutesAgo(0)

/** A task as lists have it. */
function asRow({ files: _files, sends, dissolved = 0, ...row }: Task) {
  const feedbackNum = sends.filter(hasAnswered).length + dissolved
  return { ...row, state: isOver(row) ? 1 : 0, feedbackNum, sendNum: sends.length }
}

const sendOf = ({ sends }: Task, { id }: Organisation) => sends.find(({ orgId }) => orgId === id)

function listReceived(call: Call, org: Organisation) {
  const rows = tasks.flatMap((task) => {
    const send = sendOf(task, org)
    return send ? { ...asRow(task), feedbackStatus: hasAnswered(send) } : []
  })
  return listed(rows, call)
}

/** Who gave a task sees all answers; who got it their own. */
function showTask(call: Call, org: Organisation) {
  const task = findTask(call.query.taskId)
  if (!task) return sorry('任务不存在')
  const isOwn = call.query.type === '1'
  const sends = isOwn ? task.sends : [sendOf(task, org)].filter((send) => !!send)
  if (isOwn ? task.orgId !== org.id : !sends.length) return sorry('无权查看该任务')
  return recordOf({
    ...asRow(task),
    imgList: task.files.filter(isPicture),
    attachList: task.files,
    taskSendList: sends.map((send) => ({
      id: send.id,
      orgName: send.orgName,
      feedbackStatus: hasAnswered(send),
      feedbackList: send.feedbackList.map(shownFeedback),
    })),
  })
}

/** Files of a form, which come alone or as a list. */
const keepAll = ({ form }: Call): TaskFile[] =>
  [form.files]
    .flat()
    .filter((file) => file instanceof File)
    .map((file) => {
      const filePath = keepFile(file)
      const fileType = file.type.startsWith('image/') ? 1 : 2
      return { id: idOf(filePath), fileName: file.name, filePath, fileType }
    })

const TIME = /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/

function create(call: Call, org: Organisation) {
  const { serviceType, endTime, orgIds } = call.form
  const type = types.find(({ id, code }) => [id, code].includes(String(serviceType)))
  const named = String(orgIds).split(',')
  const receivers = receiversOf(org).filter(({ id }) => named.includes(id))
  if (org.orgType === 3) return new Refusal('当前机构不能创建任务')
  if (!type || !TIME.test(String(endTime))) return new Refusal('任务类型或截止时间格式错误')
  if (receivers.length !== named.length) return new Refusal('下发机构不存在')
  if (String(endTime) < today()) return sorry('截止时间已过，请重新选择')
  const id = idOf(`practice/task/${tasks.length}/new`)
  const { title, content, contacts, contactNumber } = textsOf(
    call,
    ...(['title', 'content', 'contacts', 'contactNumber'] as const),
  )
  tasks.unshift({
    id,
    title,
    content,
    contacts,
    contactNumber,
    serviceType: type.name,
    endTime: String(endTime),
    createTime: minutesAgo(0),
    files: keepAll(call),
    orgId: org.id,
    orgName: String(org.name),
    creater: String(org.userName),
    sends: receivers.map((receiver) => sendTo(receiver)),
  })
  return { ...done, id, msg: '发布成功' }
}

function answer(call: Call, org: Organisation) {
  const { taskId, sendId, feedbackTitle, feedbackInfo } = call.form
  const task = findTask(taskId)
  const send = task && sendOf(task, org)
  if (!send || send.id !== sendId) return new Refusal('任务不存在')
  if (isOver(task)) return sorry('任务已结束，不能再反馈')
  send.feedbackList.push({
    id: idOf(`${send.id}/${send.feedbackList.length}/new`),
    feedbackTitle: String(feedbackTitle),
    feedbackInfo: String(feedbackInfo),
    feedbackTime: minutesAgo(0),
    files: keepAll(call),
  })
  return { ...done, msg: '反馈成功' }
}

/** An answer, for who gave it and who gave the task. */
function showFeedback({ query }: Call, org: Organisation) {
  for (const { orgId: giver, sends } of tasks) {
    for (const { orgId, orgName, feedbackList } of sends) {
      const found = feedbackList.find(({ id }) => id === query.id)
      if (!found) continue
      if (![giver, orgId].includes(org.id)) return sorry('无权查看该反馈')
      return recordOf({ ...shownFeedback(found), orgName })
    }
  }
  return sorry('反馈不存在')
}

/** Work that organisations of the civilisation practice hand to others. */
export default {
  'GET practice/cpcapi/task/list': managed(PAGE, (call, org) =>
    listed(tasks.filter(({ orgId }) => orgId === org.id).map(asRow), call),
  ),
  'GET practice/cpcapi/task/receivelist': managed(PAGE, listReceived),
  'GET practice/cpcapi/task/orgList': managed('keyword', ({ query }, org) => ({
    ...done,
    list: receiversOf(org)
      .filter(({ name }) => isNamed(name, query.keyword))
      .map(({ id, name }) => ({ id, name })),
  })),
  'GET practice/cpcapi/task/taskDetail': managed('taskId type', showTask),
  'POST practice/cpcapi/task/createTask': managed(
    'title contacts contactNumber serviceType endTime content orgIds',
    create,
  ),
  'GET practice/cpcapi/task/feedback/detail': managed('id', showFeedback),
  'POST practice/cpcapi/task/feedback/submit': managed(
    'taskId sendId feedbackTitle feedbackInfo',
    answer,
  ),
} satisfies Family
