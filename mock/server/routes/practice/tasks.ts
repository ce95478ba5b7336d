/*
 * Lets organisations give tasks to other organisations and collect feedback on them. Each handler
 * runs inside `requireManager`, which finds the organisation through the phone number and passes
 * it on, so the handlers only decide what that organisation may do with a task. All of them work
 * on the shared `tasks` array: `createTask` puts a task with its recipients in front,
 * `addFeedback` appends to a recipient's `feedbackList`, and the other handlers derive counts and
 * states from these for each response.
 */
import { accounts } from '../../../accounts.ts'
import { hashId, matchesKeywords, minutesAgo, today } from '../../data/common.ts'
import { identities, type Identity } from '../../data/practice/people.ts'
import {
  createListResponse,
  failure,
  PAGE_FIELDS,
  pickTexts,
  requirePracticeFields,
  success,
  withSuccess,
} from '../../data/practice/responses.ts'
import {
  createRecipient,
  findTask,
  possibleRecipients,
  tasks,
  taskTypes,
  type Feedback,
  type Task,
  type TaskFile,
  type TaskRecipient,
} from '../../data/practice/tasks.ts'
import { saveUpload } from '../../data/uploads.ts'
import { fieldsOf, userIdOf } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'

type Organisation = NonNullable<Identity['org']>

/**
 * Creates a handler for requests that only managers of organisations can send. The phone number in the
 * request identifies the manager.
 *
 * @param names names of further required fields, separated by spaces
 */
const requireManager = (
  names: string,
  handler: (request: MockRequest, org: Organisation) => object,
) =>
  requirePracticeFields(`phone ${names}`, (request) => {
    const account = accounts.find(({ phone }) => phone === fieldsOf(request).phone)
    // The user id may be empty, but if there is one, it must belong to the same account as the
    // phone number.
    if (!account || ![account.id, ''].includes(userIdOf(request))) {
      return new Rejection('手机号与用户不符')
    }
    const { org } = identities[account.id] ?? {}
    // Users without an organisation, or with one of type 4, stop here, so `handler` can rely on
    // `org`.
    return org && org.orgType !== 4 ? handler(request, org) : new Rejection('当前用户没有任务权限')
  })

/**
 * `saveFiles` sets the type: 1 for images, 2 for all other files.
 */
const isImage = ({ fileType }: TaskFile) => fileType === 1

/** Converts feedback for a response. The list of attachments contains the images, too. */
const toFeedbackResponse = ({ files, ...feedback }: Feedback) => ({
  ...feedback,
  feedbackImgList: files.filter(isImage),
  feedbackAttachList: files,
})

/** Returns 1 if a recipient has given feedback, else 0. */
const feedbackStatusOf = ({ feedbackList }: TaskRecipient) => (feedbackList.length ? 1 : 0)

/**
 * Compares times as text. It needs only `endTime`, so `toRow` can pass a task from which other
 * fields were removed.
 */
const isOver = ({ endTime }: Pick<Task, 'endTime'>) => endTime < minutesAgo(0)

/**
 * Leaves out the files and replaces the recipients with counts. With five recipients, two of which
 * gave feedback, and a `deletedRecipientCount` of 1, `feedbackNum` is 3 and `sendNum` is 5.
 */
function toRow({ files: _files, recipients, deletedRecipientCount = 0, ...task }: Task) {
  return {
    ...task,
    state: isOver(task) ? 1 : 0,
    feedbackNum: recipients.filter(feedbackStatusOf).length + deletedRecipientCount,
    sendNum: recipients.length,
  }
}

const findRecipient = ({ recipients }: Task, { id }: Organisation) =>
  recipients.find(({ orgId }) => orgId === id)

function listReceivedTasks(request: MockRequest, org: Organisation) {
  // Returning an empty array makes `flatMap` drop a task that the organisation didn't receive.
  const rows = tasks.flatMap((task) => {
    const recipient = findRecipient(task, org)
    return recipient ? { ...toRow(task), feedbackStatus: feedbackStatusOf(recipient) } : []
  })
  return createListResponse(rows, request)
}

/**
 * Returns a task with its feedback. The organisation that created the task gets all feedback. An organisation
 * that received the task only gets its own feedback.
 */
function showTask(request: MockRequest, org: Organisation) {
  const task = findTask(request.query.taskId)
  if (!task) return failure('任务不存在')
  const isOwnTask = request.query.type === '1'
  const recipients = isOwnTask
    ? task.recipients
    : task.recipients.filter(({ orgId }) => orgId === org.id)
  // The creator's view requires that the organisation owns the task. In the other view, an empty
  // list after the filter means that the task was never sent to this organisation.
  if (isOwnTask ? task.orgId !== org.id : !recipients.length) return failure('无权查看该任务')
  // `toRow` gets the whole task, so its counts cover all recipients even when `taskSendList`
  // contains only the organisation's own entry.
  return withSuccess({
    ...toRow(task),
    imgList: task.files.filter(isImage),
    attachList: task.files,
    taskSendList: recipients.map((recipient) => ({
      id: recipient.id,
      orgName: recipient.orgName,
      feedbackStatus: feedbackStatusOf(recipient),
      feedbackList: recipient.feedbackList.map(toFeedbackResponse),
    })),
  })
}

/** Saves the files that were uploaded with a form. */
const saveFiles = ({ form }: MockRequest): TaskFile[] =>
  [form.files]
    .flat()
    .filter((file) => file instanceof File)
    .map((file) => {
      // The id is derived from the path, so the file must be saved first.
      const filePath = saveUpload(file)
      const fileType = file.type.startsWith('image/') ? 1 : 2
      return { id: hashId(filePath), fileName: file.name, filePath, fileType }
    })

const TIME = /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/

function createTask(request: MockRequest, org: Organisation) {
  const { serviceType, endTime, orgIds } = request.form
  // The form may contain the id or the code of a type; the task stores its name.
  const type = taskTypes.find(({ id, code }) => [id, code].includes(String(serviceType)))
  const receiverIds = String(orgIds).split(',')
  const receivers = possibleRecipients(org).filter(({ id }) => receiverIds.includes(id))
  // Type 3 may receive tasks and give feedback, but not create tasks. Type 4 was already turned
  // away by `requireManager`.
  if (org.orgType === 3) return new Rejection('当前机构不能创建任务')
  if (!type || !TIME.test(String(endTime))) return new Rejection('任务类型或截止时间格式错误')
  // Compares counts to find ids that aren't possible recipients: 'a,b,x' has three ids, but if
  // only a and b are known, two receivers remain and the form is rejected. A repeated id or an
  // empty field fails in the same way.
  if (receivers.length !== receiverIds.length) return new Rejection('下发机构不存在')
  if (String(endTime) < today()) return failure('截止时间已过，请重新选择')
  // The number of tasks makes the id differ from that of the previous new task, so it must be read
  // before `unshift`. This relies on tasks never being removed from the array.
  const id = hashId(`practice/task/${tasks.length}/new`)
  const { title, content, contacts, contactNumber } = pickTexts(
    request,
    'title',
    'content',
    'contacts',
    'contactNumber',
  )
  // Adds the task at the front, so lists show the newest first. The files are saved only here,
  // after all checks, so a rejected form leaves none behind.
  tasks.unshift({
    id,
    title,
    content,
    contacts,
    contactNumber,
    serviceType: type.name,
    endTime: String(endTime),
    createTime: minutesAgo(0),
    files: saveFiles(request),
    orgId: org.id,
    orgName: String(org.name),
    creater: String(org.userName),
    recipients: receivers.map((receiver) => createRecipient(receiver)),
  })
  return { ...success, id, msg: '发布成功' }
}

function addFeedback(request: MockRequest, org: Organisation) {
  const { taskId, sendId, feedbackTitle, feedbackInfo } = request.form
  const task = findTask(taskId)
  const recipient = task && findRecipient(task, org)
  // `sendId` must be the id of the organisation's own recipient entry, so nobody can give feedback
  // in the name of another recipient.
  if (!recipient || recipient.id !== sendId) return new Rejection('任务不存在')
  if (isOver(task)) return failure('任务已结束，不能再反馈')
  // The first entry in this list turns the recipient's `feedbackStatus` from 0 to 1. The id
  // includes the length before the push, so further feedback from the same recipient gets a
  // different id.
  recipient.feedbackList.push({
    id: hashId(`${recipient.id}/${recipient.feedbackList.length}/new`),
    feedbackTitle: String(feedbackTitle),
    feedbackInfo: String(feedbackInfo),
    feedbackTime: minutesAgo(0),
    files: saveFiles(request),
  })
  return { ...success, msg: '反馈成功' }
}

/**
 * Returns a single piece of feedback. Only its author and the organisation that created the task can see it.
 */
function showFeedback({ query }: MockRequest, org: Organisation) {
  // The request contains only the id of the feedback, so the search goes through all recipients of
  // all tasks. This also yields the task and the recipient, which the permission check and
  // `orgName` need.
  for (const task of tasks) {
    for (const { orgId, orgName, feedbackList } of task.recipients) {
      const feedback = feedbackList.find(({ id }) => id === query.id)
      if (!feedback) continue
      if (![task.orgId, orgId].includes(org.id)) return failure('无权查看该反馈')
      return withSuccess({ ...toFeedbackResponse(feedback), orgName })
    }
  }
  return failure('反馈不存在')
}

/** Tasks that organisations give to other organisations, and the feedback on these tasks. */
export default {
  'GET practice/cpcapi/task/list': requireManager(PAGE_FIELDS, (request, org) =>
    createListResponse(tasks.filter(({ orgId }) => orgId === org.id).map(toRow), request),
  ),
  'GET practice/cpcapi/task/receivelist': requireManager(PAGE_FIELDS, listReceivedTasks),
  'GET practice/cpcapi/task/orgList': requireManager('keyword', ({ query }, org) => ({
    ...success,
    list: possibleRecipients(org)
      .filter(({ name }) => matchesKeywords(name, query.keyword))
      .map(({ id, name }) => ({ id, name })),
  })),
  'GET practice/cpcapi/task/taskDetail': requireManager('taskId type', showTask),
  'POST practice/cpcapi/task/createTask': requireManager(
    'title contacts contactNumber serviceType endTime content orgIds',
    createTask,
  ),
  'GET practice/cpcapi/task/feedback/detail': requireManager('id', showFeedback),
  'POST practice/cpcapi/task/feedback/submit': requireManager(
    'taskId sendId feedbackTitle feedbackInfo',
    addFeedback,
  ),
} satisfies Routes
