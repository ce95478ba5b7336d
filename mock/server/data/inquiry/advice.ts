import { accounts } from '../../../accounts.ts'
import type { Edition } from '../../../editions.ts'
import { createRandom } from '../../random.ts'
import { hashId, minutesAgo } from '../common.ts'
import { oncePerEdition } from '../oncePerEdition.ts'
import { people } from '../people.ts'
import { consultationsOf, findConsultation } from './consultations.ts'
import { dictionary, findDictionaryEntry } from './dictionary.ts'

interface Reply {
  userNickName: string
  replyContent: string
  createTime: string
}

export interface Advice {
  id: string
  userId: string
  title: string
  /** Plain text. */
  content: string
  submitTime: string
  /** Id of the subject in `dictionary`. */
  involveFields: string
  /** Id of the region in `dictionary`. */
  regionalClassify: string
  /** Id of the consultation for which the advice was given. */
  activityId: string
  /** 0 waiting for a review, 1 approved, 2 rejected. */
  reviewStatus: number
  acceptStatus: number
  adoptStatus: number
  replyStatus: number
  rejectReason: string
  replyList?: Reply[]
  /** Text of the reply, for records without `replyList`. */
  replyMessage?: string
}

const SAMPLES: [title: string, content: string][] = [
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

/** Possible states of advice: `reviewStatus`, `acceptStatus`, `adoptStatus`, `replyStatus`. */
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

const REJECT_REASON = '内容与议题无关，请选择合适的议题后重新提交。'

/**
 * Number of pieces of advice by each of the mock phone's users. These pieces have the states in `STATES` in
 * turn.
 */
const OWN_COUNTS = [13, 2, 0]
const TOTAL_COUNT = 90

function createAdvice(edition: Edition): Advice[] {
  const consultations = consultationsOf(edition).filter(
    ({ startTime }) => startTime < minutesAgo(0),
  )
  const accountIds = OWN_COUNTS.flatMap((count, index) =>
    Array<string>(count).fill(accounts[index]!.id),
  )
  let ownCount = 0
  return Array.from({ length: TOTAL_COUNT }, (_, index) => {
    const id = hashId(`${edition.siteId}/advice/${index}`)
    const random = createRandom(id)
    const accountId = index % 2 === 0 ? accountIds.shift() : undefined
    const [title, content] = SAMPLES[index % SAMPLES.length]!
    const stateIndex = accountId ? ownCount % STATES.length : 2 + (index % 4)
    if (accountId) ownCount++
    const [reviewStatus, acceptStatus, adoptStatus, replyStatus] = STATES[stateIndex]!
    const age = (index + random.between(0.1, 0.9)) ** 1.7 * 90
    const reply = {
      userNickName: '市人民建议征集办公室',
      replyContent: REPLY,
      createTime: minutesAgo(age / 2),
    }
    return {
      id,
      title,
      content,
      reviewStatus,
      acceptStatus,
      adoptStatus,
      replyStatus,
      userId: accountId ?? random.pick(people.slice(accounts.length)).id,
      submitTime: minutesAgo(age),
      involveFields: random.pick(dictionary.involveFields).id,
      regionalClassify: random.pick(dictionary.regionalClassify).id,
      // The first consultations get the most advice, and the last one gets none.
      activityId:
        consultations[Math.floor(random.between(0, 1) ** 2 * (consultations.length - 1))]!.id,
      rejectReason: reviewStatus === 2 ? REJECT_REASON : '',
      // A few records have a single text instead of a list of replies.
      ...(replyStatus && (index % 9 === 8 ? { replyMessage: REPLY } : { replyList: [reply] })),
    }
  })
}

/** Returns all advice of an edition, newest first. */
export const adviceOf = oncePerEdition(createAdvice)

export const findAdvice = (edition: Edition, id: unknown) =>
  adviceOf(edition).find((advice) => advice.id === id)

export const approvedAdviceOf = (edition: Edition) =>
  adviceOf(edition).filter(({ reviewStatus }) => reviewStatus === 1)

/** Converts a piece of advice for responses, which contain names instead of ids from `dictionary`. */
export function toAdviceRecord(edition: Edition, advice: Advice) {
  const { involveFields, regionalClassify, ...record } = advice
  return {
    ...record,
    involveFieldsName: findDictionaryEntry('involveFields', involveFields)?.name ?? '',
    regionalClassifyName: findDictionaryEntry('regionalClassify', regionalClassify)?.name ?? '',
    topic: findConsultation(edition, advice.activityId)?.topic ?? '',
  }
}

type AdviceCount =
  { fieldName: string; count: number } | { regionalClassifyName: string; count: number }

/**
 * Counts the approved advice by subject (`involveFields`) or by region (`regionalClassify`). Returns the
 * counts for the first 15 subjects or regions. In one edition, all counts are 0.
 */
export function countAdvice(
  edition: Edition,
  groupBy: 'involveFields' | 'regionalClassify',
): AdviceCount[] {
  const allAdvice = edition.subdomain === 'umbris' ? [] : approvedAdviceOf(edition)
  return dictionary[groupBy].slice(0, 15).map(({ id, name }) => {
    const count = allAdvice.filter((advice) => advice[groupBy] === id).length
    return groupBy === 'involveFields'
      ? { fieldName: name, count }
      : { regionalClassifyName: name, count }
  })
}
