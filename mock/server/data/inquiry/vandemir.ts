import { accounts } from '../../../accounts.ts'
import type { Edition } from '../../../editions.ts'
import { createDice } from '../../images/pen.ts'
import { idOf, minutesAgo, picture } from '../common.ts'
import { perEdition } from '../memory.ts'
import { people, type Person } from '../people.ts'
import { asMarkup } from './answers.ts'

/** What people can ask for. */
export const kinds = ['咨询', '求助', '投诉', '建议', '感谢'].map((name, at) => ({
  id: String(at + 1),
  name,
}))

const OFFICES = `市住建局 市交通局 市教育局 市人社局 市医保局 市公安局 市城管局 市水务局
  城东街道办事处=东门社区,江滨社区 云上镇政府=茶亭村,石桥村`

const office = (name: string) => ({ id: idOf(`office/${name}`), name })

/** Departments, those of streets and towns with what belongs to them. */
export const departments = OFFICES.split(/\s+/).map((entry) => {
  const [name, below = ''] = entry.split('=')
  return { ...office(name!), childs: below.split(',').filter(Boolean).map(office) }
})

const DISTRICTS: Record<string, string> = {
  城东区: '东门街道 江滨街道 七里街道',
  城西区: '西门街道 湖滨街道',
  云上县: '云上镇 茶亭镇 石桥镇 渡口乡',
  开发区: '',
}

/** Districts and the streets and towns in them; one has none. */
export const areas = {
  childs: Object.entries(DISTRICTS).map(([name, below], at) => ({
    name,
    code: `3507${at + 1}0`,
    childs: below
      .split(' ')
      .filter(Boolean)
      .map((child, nth) => ({ name: child, code: `3507${at + 1}0${nth + 1}` })),
  })),
}

/** How far a question has come, step by step; the codes are the inquiry service's. */
const SUBMITTED = 0
const REJECTED = 2
const PASSED_ON = 3
const ACCEPTED = 6
const ANSWERED = 11
const RATED = 14

type Course = number[]
const COURSES: Course[] = [
  [SUBMITTED, PASSED_ON, ACCEPTED, ANSWERED],
  [SUBMITTED, ACCEPTED, ANSWERED, RATED],
  [SUBMITTED, ACCEPTED],
  [SUBMITTED, PASSED_ON],
  [SUBMITTED, ACCEPTED, ANSWERED],
  [SUBMITTED, REJECTED],
]

interface Asked {
  title: string
  content: string
  /** Addresses of pictures, or of one video and its cover. */
  files: string[]
  hasVideo: boolean
  department: string
}

/**
 * Questions, in which `*` stands for a place, with the number of the department that they go to and
 * how many pictures they have; -1 is a video.
 */
const ASKED: [title: string, content: string, office: number, cover: string, files: number][] = [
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

const has = (course: Course, code: number) => (course.includes(code) ? 1 : 0)

const step = (status: number, department: string, minutes = 0) => ({
  status,
  departmentName:
    status === SUBMITTED ? '平台审核' : status === PASSED_ON ? '市民热线' : department,
  transferDepartmentName: status === PASSED_ON ? department : '',
  createTime: minutesAgo(minutes),
})

function question(asker: Person, asked: Asked, course: Course, minutes: number, id: string) {
  const { title, content, files, hasVideo, department: departmentName } = asked
  const reply = { userNickName: departmentName, replyContent: REPLY }
  const isAnswered = has(course, ANSWERED)
  const pause = Math.min(300, minutes / course.length)
  return {
    id,
    userId: asker.id,
    title,
    content,
    departmentName,
    annexType: hasVideo ? 1 : 0,
    imgUrlList: hasVideo ? [] : files,
    videoCover: hasVideo ? (files[1] ?? '') : '',
    annex: files.map((filePath) => ({ filePath })),
    userHeadImg: asker.portrait,
    userNickname: asker.name,
    submitTime: minutesAgo(minutes),
    reviewStatus: course.includes(REJECTED) ? 2 : course.length > 1 ? 1 : 0,
    acceptStatus: has(course, ACCEPTED),
    replyStatus: isAnswered,
    evaluateStatus: has(course, RATED),
    replyList: isAnswered ? [reply] : [],
    ...(isAnswered && { reply }),
    events: course.map((status, at) => step(status, departmentName, minutes - at * pause)),
  }
}
export type Question = ReturnType<typeof question>

const places = areas.childs.flatMap(({ childs }) => childs).map(({ name }) => name)

function begin({ siteId }: Edition) {
  return Array.from({ length: ASKED.length * 5 }, (_, at) => {
    const id = idOf(`${siteId}/question/${at}`)
    const dice = createDice(id)
    const [title, content, office, cover, count] = ASKED[at % ASKED.length]!
    const image = (file: number) => picture(cover, `${id.slice(0, 6)}${file}`, 900, 675)
    const hasVideo = count < 0
    const video = `https://stream.velmor.example/vod/${id}.mp4`
    // Old videos have no cover.
    const film = at > 20 ? [video] : [video, image(0)]
    const asked = {
      title: title.replace('*', places[at % places.length]!),
      content,
      hasVideo,
      files: hasVideo ? film : Array.from({ length: count }, (_, file) => image(file)),
      department: departments[office]!.name,
    }
    // The oldest are from last year.
    const minutes = (at + dice.between(0.1, 0.9)) ** 2 * 280
    // Phone owners ask now and then; what each asked last is still under review.
    const asker = at % 11 < accounts.length ? people[at % 11]! : dice.pick(people)
    const course = at < accounts.length ? [SUBMITTED] : COURSES[at % COURSES.length]!
    return question(asker, asked, course, minutes, id)
  })
}

/** All questions to an edition's departments, newest first. */
export const questionsOf = perEdition(begin)

/** Somebody asks; nobody else sees it before it was reviewed. */
export function ask(site: Edition, asker: Person, asked: Asked) {
  const questions = questionsOf(site)
  const id = idOf(`${site.siteId}/asked/${questions.length}`)
  questions.unshift(question(asker, asked, [SUBMITTED], 0, id))
}

/** Lets a question go to its department, or not. */
export function judge(question: Question, passes: boolean) {
  question.reviewStatus = passes ? 1 : 2
  question.acceptStatus = passes ? 1 : 0
  question.events.push(step(passes ? ACCEPTED : REJECTED, question.departmentName))
}

/** The department answers, in words of its own or as they always do. */
export function answer(question: Question, words?: string) {
  const { departmentName, events } = question
  const reply = { userNickName: departmentName, replyContent: asMarkup(words) || REPLY }
  Object.assign(question, { acceptStatus: 1, replyStatus: 1, reply, replyList: [reply] })
  events.push(step(ANSWERED, departmentName))
}
