import { accounts } from '../../../accounts.ts'
import { idOf, minutesAgo, picture } from '../common.ts'
import { keepFile } from '../uploads.ts'
import { groups } from './areas.ts'
import { organisation } from './people.ts'
import { stations } from './stations.ts'

const HOUR = 60
const DAY = 24 * HOUR

export interface TaskFile {
  id: string
  fileName: string
  filePath: string
  /** 1 is a picture. */
  fileType: number
}

export interface Feedback {
  id: string
  feedbackTitle: string
  feedbackInfo: string
  feedbackTime: string
  files: TaskFile[]
}

/** An organisation that a task went to, with what it has answered. */
export interface Send {
  id: string
  orgId: string
  orgName: string
  feedbackList: Feedback[]
}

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
  sends: Send[]
  /** How many organisations have answered that don't exist any more: they still count. */
  dissolved?: number
}

interface Named {
  id: string
  name: string
}

export const types = groups.find(({ type }) => type === 9)!.dics

/** Whom an organisation may give tasks: all others of its area. */
export const receiversOf = (org: { id: string; lesseeId?: unknown }) =>
  stations.filter(({ id, lesseeId }) => lesseeId === org.lesseeId && id !== org.id)

let sent = 3000

export const sendTo = ({ id: orgId, name: orgName }: Named): Send => ({
  id: String(++sent),
  orgId,
  orgName,
  feedbackList: [],
})

const schedule = keepFile(new Blob(['上午三户，下午两户。'], { type: 'text/plain;charset=utf-8' }))

const filesOf = (seed: string): TaskFile[] => [
  ...[1, 2].map((nth) => ({
    id: idOf(`${seed}/picture/${nth}`),
    fileName: `现场${nth}.jpg`,
    fileType: 1,
    filePath: picture('city/street', `${seed}-${nth}`, 800, nth * 400),
  })),
  { id: idOf(`${seed}/file`), fileName: '走访安排.txt', filePath: schedule, fileType: 2 },
]

const feedback = (seed: string, nth: number): Feedback => ({
  id: idOf(`${seed}/feedback/${nth}`),
  feedbackTitle: nth ? '补充几张照片' : '已全部走访',
  feedbackInfo: '五户都在家，缺的药已经送到。\n下周再去一次。',
  feedbackTime: minutesAgo(HOUR * (5 - nth)),
  files: filesOf(`${seed}-${nth}`),
})

/** How often each organisation has answered, by turns, and what is special about the task. */
const STANDING: [answers: number[], about?: Partial<Task>][] = [
  [[2, 0, 1]],
  [[0, 0], { files: [] }],
  [[0, 1], { endTime: minutesAgo(HOUR) }],
  [[1], { dissolved: 2 }],
]

const TITLES = ['雨季前走访独居老人', '旧家具集中清运', '“板凳课堂”开讲', '移风易俗入户宣传']

const make = (from: Named, to: Named[]) => (_: unknown, at: number) => {
  const id = idOf(`practice/task/${from.id}/${at}`)
  const [answers, about] = STANDING[at % STANDING.length]!
  return {
    id,
    title: TITLES[at % TITLES.length]!,
    orgId: from.id,
    orgName: from.name,
    content: '请结合实际安排，\n完成后把情况和照片报上来。',
    creater: accounts[1]!.name,
    contacts: '周淑芬',
    contactNumber: '13900001234',
    serviceType: types[at % types.length]!.name,
    endTime: minutesAgo(-7 * DAY),
    createTime: minutesAgo((at + 1) * DAY),
    files: filesOf(id),
    sends: answers.map((count, nth) => {
      const send = sendTo(to[nth]!)
      return {
        ...send,
        feedbackList: [...Array(count).keys()].map((one) => feedback(send.id, one)),
      }
    }),
    ...about,
  }
}

/** Above all centres; it only gives tasks. */
const CITY = { id: idOf('practice/organisation/city'), name: '溯川市新时代文明实践指导中心' }

/** Among them the station that account owners can manage. */
const below = receiversOf(organisation).filter(({ level }) => level === 3)

export const tasks: Task[] = [
  ...Array.from({ length: 14 }, make(organisation, below)),
  ...Array.from({ length: 12 }, make(CITY, [organisation, ...stations.slice(1, 3)])),
]

export const findTask = (id: unknown) => tasks.find((one) => one.id === id)
