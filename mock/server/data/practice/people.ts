import { accounts } from '../../../accounts.ts'
import { settings } from '../../../settings.ts'
import { createDice } from '../../images/pen.ts'
import { readerOf } from '../../requestFields.ts'
import type { Call } from '../../server.ts'
import { idOf, isFound, minutesAgo, picture } from '../common.ts'
import { portraitOf } from '../members.ts'
import { areaAt, areas, codesOf, names, placeIn } from './areas.ts'
import { stations } from './stations.ts'

const FAMILY = '陈林黄张李王吴刘蔡杨许郑谢郭洪邱曾廖赖徐周叶苏庄吕江何萧罗高'.split('')
const GIVEN =
  `志明 美华 建国 秀英 晓燕 国强 淑芬 海涛 春梅 文杰 雅婷 家豪 玉兰 俊杰 丽华 振东 桂香 少军 佩珊 永福`.split(
    ' ',
  )
const SKILLS = '理发 书法 急救 家电维修 二胡 心理疏导 法律咨询 摄影 手语 剪纸'.split(' ')
const [lin, chen] = accounts

interface Team {
  id: string
  name: string
  lesseeId: string
  groupType: string
  orgId: string
  openMedia: number
  [field: string]: unknown
}

const KINDS = '党员先锋 巾帼 青年 银龄 应急救援'.split(' ')

/** Teams of volunteers; each fifth runs a media account. */
export const teams: Team[] = Array.from({ length: 65 }, (_, at) => {
  const id = idOf(`practice/team/${at}`)
  const area = areaAt(at)
  const dice = createDice(id)
  const where = placeIn(area, id)
  return {
    id,
    lesseeId: area.lesseeId,
    ...where,
    name: `${where.regionSecond}${KINDS[at % 5]}志愿服务队`,
    groupType: codesOf(6)[at % 5]!,
    orgId: idOf(`practice/station/${at % 20}`),
    openMedia: at % 5 === 0 ? 1 : 0,
    serviceDuration: [0, 59, 120, 125][at % 4]! * (at < 8 ? 1 : 97),
    coverImg: at % 9 === 8 ? '' : picture('city/street', `team${at}`, 240, 240),
    leaderName: dice.pick(FAMILY) + dice.pick(GIVEN),
    briefIntr: '由附近的居民自发组成，平时各忙各的，有事一招呼就到。',
    fansNum: Math.floor(dice.between(0, 900)),
  }
})

/** Volunteers are numbered, unlike most. */
export const numberOf = (at: number) => String(80_100 + at)

/** The account owners' own records as volunteers come first. */
export const volunteers = Array.from({ length: 170 }, (_, at) => {
  const id = numberOf(at)
  const area = areaAt(at)
  const dice = createDice(idOf(`practice/volunteer/${at}`))
  const owner = at === 0 ? lin : undefined
  return {
    id,
    userId: owner?.id ?? idOf(`practice/user/${at}`),
    lesseeId: area.lesseeId,
    userName: owner?.name ?? (at === 7 ? 'x<y的小张' : dice.pick(FAMILY) + dice.pick(GIVEN)),
    headImg: owner
      ? portraitOf(owner.face)
      : at % 6 === 5
        ? ''
        : picture(`portrait/${at % 2 ? 'woman' : 'man'}`, `vt${at}`, 120, 120),
    serviceDuration: [125, 60, 59, 0][at % 4]! * (at < 8 ? 1 : 61),
    skill: at % 5 === 4 ? '' : dice.pick(SKILLS),
    volunteerType: codesOf(5)[at % 8]!,
    teamId: teams[at % teams.length]!.id,
    orgId: teams[at % teams.length]!.orgId,
  }
})
export type Volunteer = (typeof volunteers)[number]

/** What somebody is for the platform; each part is missing for who is no such thing. */
export interface Identity {
  org?: { id: string; userId: string; orgType?: number; [field: string]: unknown }
  vt?: { id: string; userName: string; lesseeId: string }
  vtGroup?: { id: string; name: string; lesseeId: string }
  /** 1 waits to be admitted, 2 is a member, 3 was rejected. */
  loveMember?: { id: string; state: number; objName: string }
}

const asVolunteer = ({ id, userName, lesseeId }: Volunteer) => ({ id, userName, lesseeId })
const asLeader = ({ id, name, lesseeId }: Team) => ({ id, name, lesseeId })

/** The organisation that an account owner manages. */
export const organisation = {
  id: idOf('practice/station/0'),
  userId: chen!.id,
  userName: chen!.name,
  name: `${areas[1]!.name}新时代文明实践中心`,
  lesseeId: areas[1]!.lesseeId,
  roleType: 3,
  isParty: 1,
  orgType: 1,
}

/** What the owners of accounts are: a volunteer with a team, a manager of an organisation, nothing. */
export const identities: Record<string, Identity> = {
  [lin!.id]: { vt: asVolunteer(volunteers[0]!), vtGroup: asLeader(teams[0]!) },
  [chen!.id]: { org: organisation },
}

/** Some volunteer, who from now on is the owner of that account. */
function volunteerOf(userId: string) {
  const at = accounts.findIndex(({ id }) => id === userId)
  const volunteer = volunteers.find((one) => one.userId === userId) ?? volunteers[9 + at]!
  return Object.assign(volunteer, { userId, userName: accounts[at]!.name })
}

/** A station that the organisation can give tasks to. */
const station = stations.find((one) => one.level === 3 && one.lesseeId === organisation.lesseeId)!

/** What account owners can be, for those who try the pages. */
const roles = {
  volunteer: (userId: string) => ({ vt: asVolunteer(volunteerOf(userId)) }),
  leader: (userId: string) => ({
    vtGroup: asLeader(teams[accounts.findIndex(({ id }) => id === userId)]!),
  }),
  /** Of the highest kind, which gives tasks and gets none. */
  organisation: (userId: string) => ({ org: { ...organisation, userId, orgType: 0 } }),
  centre: (userId: string) => ({ org: { ...organisation, userId } }),
  /** Only gets tasks, and isn't the party's. */
  station(userId: string) {
    const { id, name, lesseeId } = station
    return { org: { ...organisation, id, name, lesseeId, userId, orgType: 3, isParty: 2 } }
  },
  /** Of a kind that may neither publish nor dispatch. */
  guestOrganisation: (userId: string) => ({ org: { ...organisation, userId, orgType: 4 } }),
}
export type Role = keyof typeof roles

/** Makes an account owner that and nothing else; without a role an ordinary reader. */
export function become(userId: string, ...chosen: Role[]) {
  const { loveMember } = identities[userId] ?? {}
  const parts = chosen.map((role): Identity => roles[role](userId))
  identities[userId] = Object.assign({ ...(loveMember && { loveMember }) }, ...parts)
}

/** Whether a call may do something for a volunteer. In a browser nobody says who asks. */
export const speaksFor = (call: Call, volunteerId: unknown) =>
  !readerOf(call) || identities[readerOf(call)]?.vt?.id === volunteerId

/** Whether the reader manages the organisation or leads the team with that id. */
export function decidesFor(call: Call, id: unknown) {
  const { org, vtGroup } = identities[readerOf(call)] ?? {}
  return !readerOf(call) || org?.id === id || vtGroup?.id === id
}

/** Ids of the volunteers and teams that somebody follows. */
const follows = new Map<string, Set<string>>([
  [
    lin!.id,
    new Set([...volunteers.slice(100, 112), volunteers[2]!, teams[40]!].map(({ id }) => id)),
  ],
])

export function follow(userId: string, id: string, does: boolean) {
  const own = follows.get(userId) ?? new Set()
  follows.set(userId, own)
  if (does) own.add(id)
  else own.delete(id)
}
/** Everybody who isn't logged in shares one reader, who has followed somebody. */
follows.set(settings.VITE_PRACTICE_READER!, new Set([volunteers[1]!.id]))
export const isFollowing = (userId: string, id: string) => follows.get(userId)?.has(id) ?? false

/** How many follow something, beside those who always have. */
export const countFollowers = (id: string) =>
  [...follows.values()].filter((followed) => followed.has(id)).length

/** The volunteers and teams that somebody follows, the latest first. */
export const followedBy = (userId: string) => [...(follows.get(userId) ?? [])].reverse()

/** A volunteer as lists have them for a reader. */
export const personFor = (userId: string, volunteer: Volunteer) => {
  const { id: vtId, userName, headImg, serviceDuration, skill } = volunteer
  const isSubcribe = isFollowing(userId, vtId) ? 1 : 0
  return { vtId, userName, headImg, serviceDuration, skill, isSubcribe }
}

export const isNamed = (name: string, keyword: unknown) => isFound(name, keyword)

const TITLES: Record<string, [title: string, content: string]> = {
  question: ['', ''],
  answer: ['您的提问有了新回答', ''],
  user_audit_failed: ['您的头像未通过审核', ''],
  subscribe: ['', '快去看看TA的主页'],
  forum_comment: ['清晨的滨江步道', '下次一起去'],
  forum_comment_replay: ['哪里可以领分类垃圾桶？', '社区服务站就有'],
  news_comment_replay: ['老旧小区加装电梯', '我们楼也在排队'],
  media_comment_replay: ['志愿者的一天', '辛苦了'],
  media_apply_no: ['您的媒体号申请未通过', ''],
  volunteer_receive_apply: ['您收到一条志愿者申请', '请尽快审核'],
  volunteer_apply_pass: ['您的志愿者申请已通过', '欢迎加入'],
  volunteer_apply_no: ['您的志愿者申请未通过', '身份证号码有误'],
  news: ['本周末全城大扫除，欢迎报名', '带上手套和好心情'],
  comment: ['您的评论被精选', '说得好'],
  ...(Object.fromEntries(
    `active_pass active_no active_recruitment_pass active_recruitment_no show_pass show_no receive_arrange
    volunteer_org_receive_order volunteer_receive_order receive_order_pass receive_order_no finish_order
    to_volunteer_receive_order to_org_receive_order wish_publish_pass wish_publish_no wish_publish_claim
    wish_service_feedback wish_service_feedback_pass wish_service_feedback_no commit_practical_task
    commit_receive_practical_task base_booking_pass base_booking_no love_union_pass love_union_no
    love_union_information_pass love_union_information_no`
      .split(/\s+/)
      .map((code) => [
        code,
        code.endsWith('_no')
          ? (['您提交的内容未通过审核', '滨江路清洁行动'] as const)
          : (['您有一条新的进展', '滨江路清洁行动'] as const),
      ]),
  ) as Record<string, [string, string]>),
  /** Newer than the pages. */
  practice_festival: ['志愿者节倒计时', '点击查看安排'],
}

/** One message of every code; the first has no content but what it is about, some a link alone. */
const everyMessage = () =>
  Object.entries(TITLES).map(([msgCode, [title, content]], at) => ({
    id: idOf(`practice/message/${msgCode}`),
    msgCode,
    title,
    content,
    isRead: 0,
    sendUserName: names.name![at % names.name!.length]!,
    remark: at % 11 === 10 ? '请在三日内处理' : '',
    contentId: msgCode === 'show_pass' ? '' : msgCode.startsWith('love') ? '' : 'content',
    bizId: 'biz',
    contentType: msgCode === 'news' ? 1 : 0,
    jumpUrl: msgCode.startsWith('forum')
      ? 'https://www.velmor.example/practice/index.html'
      : msgCode === 'subscribe'
        ? 'javascript:alert(1)'
        : '',
    createTime: minutesAgo(at * 190),
  }))

/** What the platform has told somebody. The content ids are filled in by who knows the contents. */
export const messages: Record<string, ReturnType<typeof everyMessage>> = {
  [lin!.id]: everyMessage(),
  [chen!.id]: everyMessage().slice(9, 12),
}
