import { accounts } from '../../../accounts.ts'
import { times } from '../../times.ts'
import { hashId, imageUrl, minutesAgo } from '../common.ts'
import { saveUpload } from '../uploads.ts'
import { dictionaryGroups } from './areas.ts'
import { organisation } from './people.ts'
import { stations } from './stations.ts'

// Durations in minutes.
const HOUR = 60
const DAY = 24 * HOUR

export interface TaskFile {
  id: string
  fileName: string
  filePath: string
  /** 1: image, 2: any other file. */
  fileType: number
}

/** A report of an organisation on its task. */
export interface Feedback {
  id: string
  feedbackTitle: string
  feedbackInfo: string
  feedbackTime: string
  files: TaskFile[]
}

/** An organisation that has received a task. */
export interface TaskRecipient {
  id: string
  orgId: string
  orgName: string
  feedbackList: Feedback[]
}

/** Work that an organisation gives to others. */
export interface Task {
  id: string
  title: string
  content: string
  contacts: string
  contactNumber: string
  serviceType: string
  endTime: string
  createTime: string
  orgId: string
  orgName: string
  creater: string
  files: TaskFile[]
  recipients: TaskRecipient[]
  /** Number of recipients that gave feedback and were deleted later. Lists still count their feedback. */
  deletedRecipientCount?: number
}

interface Organisation {
  id: string
  name: string
}

export const taskTypes = dictionaryGroups.find(({ type }) => type === 9)!.dics

/** Returns the organisations to which `org` can give tasks: all others in its area. */
export const possibleRecipients = (org: { id: string; lesseeId?: unknown }) =>
  stations.filter(({ id, lesseeId }) => lesseeId === org.lesseeId && id !== org.id)

let lastRecipientId = 3000

export function createRecipient({ id, name }: Organisation): TaskRecipient {
  lastRecipientId++
  return { id: String(lastRecipientId), orgId: id, orgName: name, feedbackList: [] }
}

const textFileUrl = saveUpload(
  new Blob(['上午三户，下午两户。'], { type: 'text/plain;charset=utf-8' }),
)

const createFiles = (seed: string): TaskFile[] => [
  ...[1, 2].map((imageNumber) => ({
    id: hashId(`${seed}/picture/${imageNumber}`),
    fileName: `现场${imageNumber}.jpg`,
    fileType: 1,
    filePath: imageUrl('city/street', `${seed}-${imageNumber}`, 800, imageNumber * 400),
  })),
  { id: hashId(`${seed}/file`), fileName: '走访安排.txt', filePath: textFileUrl, fileType: 2 },
]

const createFeedback = (seed: string, index: number): Feedback => ({
  id: hashId(`${seed}/feedback/${index}`),
  feedbackTitle: index ? '补充几张照片' : '已全部走访',
  feedbackInfo: '五户都在家，缺的药已经送到。\n下周再去一次。',
  feedbackTime: minutesAgo(HOUR * (5 - index)),
  files: createFiles(`${seed}-${index}`),
})

/**
 * Reports and special fields of the first four tasks, and again of the next four. `feedbackCounts` has the
 * number of reports from each recipient.
 */
const SITUATIONS: [feedbackCounts: number[], fields?: Partial<Task>][] = [
  [[2, 0, 1]],
  [[0, 0], { files: [] }],
  [[0, 1], { endTime: minutesAgo(HOUR) }],
  [[1], { deletedRecipientCount: 2 }],
]

const TITLES = ['雨季前走访独居老人', '旧家具集中清运', '“板凳课堂”开讲', '移风易俗入户宣传']

function createTask(sender: Organisation, receivers: Organisation[], index: number): Task {
  const id = hashId(`practice/task/${sender.id}/${index}`)
  const [feedbackCounts, fields] = SITUATIONS[index % SITUATIONS.length]!
  return {
    id,
    title: TITLES[index % TITLES.length]!,
    orgId: sender.id,
    orgName: sender.name,
    content: '请结合实际安排，\n完成后把情况和照片报上来。',
    creater: accounts[1]!.name,
    contacts: '周淑芬',
    contactNumber: '13900001234',
    serviceType: taskTypes[index % taskTypes.length]!.name,
    endTime: minutesAgo(-7 * DAY),
    createTime: minutesAgo((index + 1) * DAY),
    files: createFiles(id),
    recipients: feedbackCounts.map((count, receiverIndex) => {
      const recipient = createRecipient(receivers[receiverIndex]!)
      recipient.feedbackList = times(count, (feedbackIndex) =>
        createFeedback(recipient.id, feedbackIndex),
      )
      return recipient
    }),
    ...fields,
  }
}

/** The highest organisation, which only gives tasks. */
const cityOrganisation = {
  id: hashId('practice/organisation/city'),
  name: '溯川市新时代文明实践指导中心',
}

/**
 * Stations that receive tasks from `organisation`. Users with the role `station` manage the first of these
 * stations.
 */
const receivingStations = possibleRecipients(organisation).filter(({ level }) => level === 3)

/** All tasks: first those that `organisation` gave, then those that it received. */
export const tasks: Task[] = [
  ...times(14, (index) => createTask(organisation, receivingStations, index)),
  ...times(12, (index) =>
    createTask(cityOrganisation, [organisation, ...stations.slice(1, 3)], index),
  ),
]

export const findTask = (id: unknown) => tasks.find((task) => task.id === id)
