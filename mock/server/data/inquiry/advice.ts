import { accounts } from '../../../accounts.ts'
import type { Edition } from '../../../editions.ts'
import { createDice } from '../../images/pen.ts'
import { idOf, minutesAgo } from '../common.ts'
import { perEdition } from '../memory.ts'
import { people } from '../people.ts'
import { collectsOf, findCollect } from './collect.ts'
import { dictionary, entryOf } from './dictionary.ts'

interface Reply {
  userNickName: string
  replyContent: string
  createTime: string
}

export interface Advice {
  id: string
  userId: string
  title: string
  /** Plain text, which the detail carries as markup. */
  content: string
  submitTime: string
  involveFields: string
  regionalClassify: string
  activityId: string
  reviewStatus: number
  acceptStatus: number
  adoptStatus: number
  replyStatus: number
  rejectReason: string
  replyList?: Reply[]
  replyMessage?: string
}

const TOLD: [title: string, content: string][] = [
  [
    '把闲置的老粮站改成社区食堂',
    '老粮站空了六年，离三个小区都不到三百米。\n建议：\n1. 修缮屋顶，保留外墙；\n2. 请有经验的餐饮企业托管；\n3. 六十岁以上老人打八折。',
  ],
  [
    '校门口设十五分钟的临时停车位',
    '早晚高峰接送孩子的车只能停在路中间。可以在对面划二十个车位，限停十五分钟，由家长志愿者轮流值守。',
  ],
  [
    '给公交站加一块能看懂的时刻牌',
    '不少老人不会用手机查车。每个站立一块大字的时刻牌，写清首末班和大概间隔就够了。',
  ],
  [
    '乡村民宿统一配洗衣和接送',
    '单家民宿做不起，几个村合起来就能做：一辆中巴、一间布草房，客人愿意多住一晚。',
  ],
  ['办事大厅周六上午开半天门', '上班族请一天假只为盖一个章。先试三个月，看看有多少人来再定。'],
  [
    '河边的树要留出看得见水的地方',
    '新栽的树太密，坐在长椅上看不到河。隔二十米空出一段，视线就通了。',
  ],
  [
    '<b>停车</b>收费 < 5 元的路段不要装道闸',
    '道闸一堵就是半条街。\n<img src=x onerror="document.title=\'hacked\'"><style>body{display:none}</style>改成扫码后付，省人又省路。',
  ],
]

/** The six states, as codes of review, acceptance, adoption and reply. */
const STATES = [
  [0, 0, 0, 0],
  [2, 0, 0, 0],
  [1, 2, 0, 0],
  [1, 1, 0, 0],
  [1, 1, 0, 1],
  [1, 1, 1, 1],
] as const

const REPLY = `感谢您的建言。
我们已会同有关部门现场查看，计划分两步走：
  一、本月底前拿出方案；
  二、下个季度开始试点。`

const REASON = '内容与议题无关，请选择合适的议题后重新提交。'

/** How much advice phone owners have given; the first six go through all states. */
const OWN = [13, 2, 0]
const ALL = 90

function begin(site: Edition): Advice[] {
  const topics = collectsOf(site).filter(({ startTime }) => startTime < minutesAgo(0))
  const owners = OWN.flatMap((count, at) => Array<string>(count).fill(accounts[at]!.id))
  let own = 0
  return Array.from({ length: ALL }, (_, at) => {
    const id = idOf(`${site.siteId}/advice/${at}`)
    const dice = createDice(id)
    const owner = at % 2 === 0 ? owners.shift() : undefined
    const [title, content] = TOLD[at % TOLD.length]!
    const [reviewStatus, acceptStatus, adoptStatus, replyStatus] =
      STATES[owner ? own++ % STATES.length : 2 + (at % 4)]!
    const minutes = (at + dice.between(0.1, 0.9)) ** 1.7 * 90
    const reply = {
      userNickName: '市人民建议征集办公室',
      replyContent: REPLY,
      createTime: minutesAgo(minutes / 2),
    }
    return {
      id,
      title,
      content,
      reviewStatus,
      acceptStatus,
      adoptStatus,
      replyStatus,
      userId: owner ?? dice.pick(people.slice(accounts.length)).id,
      submitTime: minutesAgo(minutes),
      involveFields: dice.pick(dictionary.involveFields).id,
      regionalClassify: dice.pick(dictionary.regionalClassify).id,
      // Some topics have much more than others, and one has none.
      activityId: topics[Math.floor(dice.between(0, 1) ** 2 * (topics.length - 1))]!.id,
      rejectReason: reviewStatus === 2 ? REASON : '',
      // The ninth reply came without a list.
      ...(replyStatus && (at % 9 === 8 ? { replyMessage: REPLY } : { replyList: [reply] })),
    }
  })
}

/** All advice of an edition, the newest first. */
export const adviceOf = perEdition(begin)

export const findAdvice = (site: Edition, id: unknown) =>
  adviceOf(site).find((advice) => advice.id === id)

export const approvedAdvice = (site: Edition) =>
  adviceOf(site).filter(({ reviewStatus }) => reviewStatus === 1)

/** What lists and details have in common; the rest depends on who reads. */
export function toldAdvice(site: Edition, advice: Advice) {
  const { involveFields, regionalClassify, ...record } = advice
  return {
    ...record,
    involveFieldsName: entryOf('involveFields', involveFields)?.name ?? '',
    regionalClassifyName: entryOf('regionalClassify', regionalClassify)?.name ?? '',
    topic: findCollect(site, advice.activityId)?.topic ?? '',
  }
}

type Counted =
  { fieldName: string; count: number } | { regionalClassifyName: string; count: number }

/** How much advice there is, by what it concerns. Some editions have none yet. */
export function countAdvice(site: Edition, by: 'involveFields' | 'regionalClassify'): Counted[] {
  const all = site.host === 'umbris' ? [] : approvedAdvice(site)
  return dictionary[by].slice(0, 15).map(({ id, name }) => {
    const count = all.filter((advice) => advice[by] === id).length
    return by === 'involveFields'
      ? { fieldName: name, count }
      : { regionalClassifyName: name, count }
  })
}
