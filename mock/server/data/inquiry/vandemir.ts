import { accounts } from '../../../accounts.ts'
import type { Edition } from '../../../editions.ts'
import { createRandom } from '../../random.ts'
import { hashId, imageUrl, minutesAgo } from '../common.ts'
import { oncePerEdition } from '../oncePerEdition.ts'
import { people, type Person } from '../people.ts'
import { toParagraphHtml } from './responses.ts'

/** Types of questions, such as requests for information, complaints and thanks. */
export const questionTypes = ['咨询', '求助', '投诉', '建议', '感谢'].map((name, index) => ({
  id: String(index + 1),
  name,
}))

/**
 * Names of departments. After `=` follow the subdivisions, which only the departments of streets and towns
 * have.
 */
const DEPARTMENTS = `市住建局 市交通局 市教育局 市人社局 市医保局 市公安局 市城管局 市水务局
  城东街道办事处=东门社区,江滨社区 云上镇政府=茶亭村,石桥村`

const createDepartment = (name: string) => ({ id: hashId(`office/${name}`), name })

export const departments = DEPARTMENTS.split(/\s+/).map((entry) => {
  const [name, childNames = ''] = entry.split('=')
  return {
    ...createDepartment(name!),
    childs: childNames.split(',').filter(Boolean).map(createDepartment),
  }
})

/** Districts with the names of their streets and towns. One district has none. */
const DISTRICTS: Record<string, string> = {
  城东区: '东门街道 江滨街道 七里街道',
  城西区: '西门街道 湖滨街道',
  云上县: '云上镇 茶亭镇 石桥镇 渡口乡',
  开发区: '',
}

/** The tree of districts, streets and towns that users choose from. */
export const areas = {
  childs: Object.entries(DISTRICTS).map(([name, childNames], index) => ({
    name,
    code: `3507${index + 1}0`,
    childs: childNames
      .split(' ')
      .filter(Boolean)
      .map((childName, childIndex) => ({
        name: childName,
        code: `3507${index + 1}0${childIndex + 1}`,
      })),
  })),
}

/** Values of `status` for the events in the history of a question. */
const SUBMITTED = 0
const REJECTED = 2
const FORWARDED = 3
const ACCEPTED = 6
const REPLIED = 11
const RATED = 14

/** Events in the history of a question, oldest first: `SUBMITTED`, `ACCEPTED` or `REPLIED`, for example. */
type EventHistory = number[]
const HISTORIES: EventHistory[] = [
  [SUBMITTED, FORWARDED, ACCEPTED, REPLIED],
  [SUBMITTED, ACCEPTED, REPLIED, RATED],
  [SUBMITTED, ACCEPTED],
  [SUBMITTED, FORWARDED],
  [SUBMITTED, ACCEPTED, REPLIED],
  [SUBMITTED, REJECTED],
]

interface QuestionContent {
  title: string
  content: string
  /** URLs of the images, or of one video and its cover. Old videos have no cover. */
  files: string[]
  hasVideo: boolean
  department: string
}

/**
 * Sample questions. `*` stands for the name of a street or town.
 *
 * - `department`: index in `departments`
 * - `files`: number of images; -1 for a video
 */
const SAMPLES: [
  title: string,
  content: string,
  department: number,
  image: string,
  files: number,
][] = [
  [
    '*的新小学今年九月能不能招生？',
    '我家孩子今年六岁，户口就在附近。\n听说学校已经封顶，想问：\n1. 今年九月能否开学？\n2. 学区怎么划？',
    2,
    'city/site',
    1,
  ],
  [
    '经过*的公交末班车能否延到晚上十点',
    '下晚班经常赶不上车，同事里有十几个人和我一样，打车一个月要多花四百多元。',
    1,
    'city/street',
    2,
  ],
  [
    '*夜宵摊油烟太大，老人咳嗽半个月',
    '每天晚上六点到凌晨，窗户不敢开。希望能装油烟净化设备，也给摊主留条活路。',
    6,
    'food/skewers',
    5,
  ],
  ['异地就医备案后，在*的门诊能直接结算吗？', '父亲随我住在这里，每月要去开药。', 4, '', 0],
  [
    '感谢*派出所帮我找回走失的老人',
    '凌晨两点，三位民警陪我们找了四个小时。\n谢谢你们！',
    5,
    'city/river',
    3,
  ],
  ['*路面坑洼，雨天积水', '视频是今早拍的，校车都绕着走。', 1, 'landscape/village', -1],
  [
    '在*加装电梯，一楼不同意怎么办？',
    '单元十二户，只有一户反对，已经协商了半年。',
    0,
    'city/hall',
    4,
  ],
  ['*自来水早上发黄', '放两分钟才变清，持续一周了，附上接水的照片。', 7, 'product/mug', 2],
  ['社保断缴两个月，能在*补办吗？', '换工作中间空了两个月，想知道材料和地点。', 3, '', 0],
]

const REPLY = `<p>您好！您反映的问题已收悉，现答复如下：</p><p>经现场核实，情况属实。我们已安排专人跟进，
预计<strong>十五个工作日</strong>内办结，进展会在本平台公布。</p><p>感谢您对我们工作的关心和支持。</p>`

const includesEvent = (history: EventHistory, status: number) => (history.includes(status) ? 1 : 0)

const createEvent = (status: number, department: string, age = 0) => ({
  status,
  departmentName:
    status === SUBMITTED ? '平台审核' : status === FORWARDED ? '市民热线' : department,
  transferDepartmentName: status === FORWARDED ? department : '',
  createTime: minutesAgo(age),
})

/** @param age minutes since the question was submitted */
function createQuestion(
  author: Person,
  questionContent: QuestionContent,
  history: EventHistory,
  age: number,
  id: string,
) {
  const { title, content, files, hasVideo, department: departmentName } = questionContent
  const reply = { userNickName: departmentName, replyContent: REPLY }
  const replyStatus = includesEvent(history, REPLIED)
  const eventInterval = Math.min(300, age / history.length)
  return {
    id,
    userId: author.id,
    title,
    content,
    departmentName,
    annexType: hasVideo ? 1 : 0,
    imgUrlList: hasVideo ? [] : files,
    videoCover: hasVideo ? (files[1] ?? '') : '',
    annex: files.map((filePath) => ({ filePath })),
    userHeadImg: author.portrait,
    userNickname: author.name,
    submitTime: minutesAgo(age),
    reviewStatus: history.includes(REJECTED) ? 2 : history.length > 1 ? 1 : 0,
    acceptStatus: includesEvent(history, ACCEPTED),
    replyStatus,
    evaluateStatus: includesEvent(history, RATED),
    replyList: replyStatus ? [reply] : [],
    ...(replyStatus && { reply }),
    events: history.map((status, index) =>
      createEvent(status, departmentName, age - index * eventInterval),
    ),
  }
}
export type Question = ReturnType<typeof createQuestion>

const placeNames = areas.childs.flatMap(({ childs }) => childs).map(({ name }) => name)

function createQuestions({ siteId }: Edition) {
  return Array.from({ length: SAMPLES.length * 5 }, (_, index) => {
    const id = hashId(`${siteId}/question/${index}`)
    const random = createRandom(id)
    const [title, content, department, image, fileCount] = SAMPLES[index % SAMPLES.length]!
    const createImage = (fileIndex: number) =>
      imageUrl(image, `${id.slice(0, 6)}${fileIndex}`, 900, 675)
    const hasVideo = fileCount < 0
    const videoUrl = `https://stream.velmor.example/vod/${id}.mp4`
    // Old videos have no cover.
    const videoFiles = index > 20 ? [videoUrl] : [videoUrl, createImage(0)]
    const questionContent = {
      title: title.replace('*', placeNames[index % placeNames.length]!),
      content,
      hasVideo,
      files: hasVideo
        ? videoFiles
        : Array.from({ length: fileCount }, (_, fileIndex) => createImage(fileIndex)),
      department: departments[department]!.name,
    }
    // The oldest questions are more than a year old.
    const age = (index + random.between(0.1, 0.9)) ** 2 * 280
    // At least three of eleven questions are by the mock phone's users. The newest question of each of these
    // users is under review.
    const author = index % 11 < accounts.length ? people[index % 11]! : random.pick(people)
    const history = index < accounts.length ? [SUBMITTED] : HISTORIES[index % HISTORIES.length]!
    return createQuestion(author, questionContent, history, age, id)
  })
}

/** Returns all questions of an edition, newest first, including those that aren't approved. */
export const questionsOf = oncePerEdition(createQuestions)

/** Adds a new question, which waits for a review. */
export function addQuestion(edition: Edition, author: Person, questionContent: QuestionContent) {
  const questions = questionsOf(edition)
  const id = hashId(`${edition.siteId}/asked/${questions.length}`)
  questions.unshift(createQuestion(author, questionContent, [SUBMITTED], 0, id))
}

export function setReviewResult(question: Question, isApproved: boolean) {
  question.reviewStatus = isApproved ? 1 : 2
  question.acceptStatus = isApproved ? 1 : 0
  question.events.push(createEvent(isApproved ? ACCEPTED : REJECTED, question.departmentName))
}

/** Adds the department's reply to a question. Without `text`, adds a standard reply. */
export function addReply(question: Question, text?: string) {
  const { departmentName, events } = question
  const reply = { userNickName: departmentName, replyContent: toParagraphHtml(text) || REPLY }
  Object.assign(question, { acceptStatus: 1, replyStatus: 1, reply, replyList: [reply] })
  events.push(createEvent(REPLIED, departmentName))
}
