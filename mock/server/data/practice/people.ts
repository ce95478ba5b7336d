import { accounts } from '../../../accounts.ts'
import { settings } from '../../../settings.ts'
import { createRandom } from '../../random.ts'
import { userIdOf } from '../../requestFields.ts'
import type { MockRequest } from '../../server.ts'
import { times } from '../../times.ts'
import { hashId, imageUrl, minutesAgo } from '../common.ts'
import { portraitUrl } from '../users.ts'
import { areas, createPlace, dictionaryCodes, districtAt, localNames } from './areas.ts'
import { stations } from './stations.ts'

const FAMILY_NAMES = '陈林黄张李王吴刘蔡杨许郑谢郭洪邱曾廖赖徐周叶苏庄吕江何萧罗高'.split('')
const GIVEN_NAMES =
  `志明 美华 建国 秀英 晓燕 国强 淑芬 海涛 春梅 文杰 雅婷 家豪 玉兰 俊杰 丽华 振东 桂香 少军 佩珊 永福`.split(
    ' ',
  )
const SKILLS = '理发 书法 急救 家电维修 二胡 心理疏导 法律咨询 摄影 手语 剪纸'.split(' ')
const [lin, chen] = accounts

/** A team of volunteers. */
interface Team {
  id: string
  name: string
  lesseeId: string
  groupType: string
  orgId: string
  /** 1 if the team runs a media account. */
  openMedia: number
  [field: string]: unknown
}

const TEAM_KINDS = '党员先锋 巾帼 青年 银龄 应急救援'.split(' ')

export const teams: Team[] = times(65, (index) => {
  const id = hashId(`practice/team/${index}`)
  const area = districtAt(index)
  const random = createRandom(id)
  const place = createPlace(area, id)
  return {
    id,
    lesseeId: area.lesseeId,
    ...place,
    name: `${place.regionSecond}${TEAM_KINDS[index % 5]}志愿服务队`,
    groupType: dictionaryCodes(6)[index % 5]!,
    orgId: hashId(`practice/station/${index % 20}`),
    openMedia: index % 5 === 0 ? 1 : 0,
    serviceDuration: [0, 59, 120, 125][index % 4]! * (index < 8 ? 1 : 97),
    coverImg: index % 9 === 8 ? '' : imageUrl('city/street', `team${index}`, 240, 240),
    leaderName: random.pick(FAMILY_NAMES) + random.pick(GIVEN_NAMES),
    briefIntr: '由附近的居民自发组成，平时各忙各的，有事一招呼就到。',
    fansNum: Math.floor(random.between(0, 900)),
  }
})

/** Returns the id of the volunteer with this index. Unlike most ids, those of volunteers are numbers. */
export const volunteerIdAt = (index: number) => String(80_100 + index)

/** All volunteers. The first one is the owner of the first account. */
export const volunteers = times(170, (index) => {
  const id = volunteerIdAt(index)
  const area = districtAt(index)
  const random = createRandom(hashId(`practice/volunteer/${index}`))
  const account = index === 0 ? lin : undefined
  const imageKind = index % 2 ? 'woman' : 'man'
  const image = index % 6 === 5 ? '' : imageUrl(`portrait/${imageKind}`, `vt${index}`, 120, 120)
  return {
    id,
    userId: account?.id ?? hashId(`practice/user/${index}`),
    lesseeId: area.lesseeId,
    userName:
      account?.name ??
      (index === 7 ? 'x<y的小张' : random.pick(FAMILY_NAMES) + random.pick(GIVEN_NAMES)),
    headImg: account ? portraitUrl(account.portrait) : image,
    serviceDuration: [125, 60, 59, 0][index % 4]! * (index < 8 ? 1 : 61),
    skill: index % 5 === 4 ? '' : random.pick(SKILLS),
    volunteerType: dictionaryCodes(5)[index % 8]!,
    teamId: teams[index % teams.length]!.id,
    orgId: teams[index % teams.length]!.orgId,
  }
})
export type Volunteer = (typeof volunteers)[number]

/** Roles of a user on the practice platform. Each field is only set for users with that role. */
export interface Identity {
  /** The organisation that the user manages. */
  org?: { id: string; userId: string; orgType?: number; [field: string]: unknown }
  /** The user as a volunteer. */
  vt?: { id: string; userName: string; lesseeId: string }
  /** The team that the user leads. */
  vtGroup?: { id: string; name: string; lesseeId: string }
  /** Membership in the love alliance. `state` is 1 for pending, 2 for approved, 3 for rejected. */
  loveMember?: { id: string; state: number; objName: string }
}

const toVolunteerPart = ({ id, userName, lesseeId }: Volunteer) => ({ id, userName, lesseeId })
const toLeaderPart = ({ id, name, lesseeId }: Team) => ({ id, name, lesseeId })

/** The organisation that the owner of the second account manages. */
export const organisation = {
  id: hashId('practice/station/0'),
  userId: chen!.id,
  userName: chen!.name,
  name: `${areas[1]!.name}新时代文明实践中心`,
  lesseeId: areas[1]!.lesseeId,
  roleType: 3,
  isParty: 1,
  orgType: 1,
}

/** Identities by user id. Users without any role may be missing. */
export const identities: Record<string, Identity> = {
  [lin!.id]: { vt: toVolunteerPart(volunteers[0]!), vtGroup: toLeaderPart(teams[0]!) },
  [chen!.id]: { org: organisation },
}

/** Returns the volunteer with this user id. If there is none, gives this user id to another volunteer. */
function takeVolunteer(userId: string) {
  const accountIndex = accounts.findIndex(({ id }) => id === userId)
  const volunteer =
    volunteers.find((candidate) => candidate.userId === userId) ?? volunteers[9 + accountIndex]!
  return Object.assign(volunteer, { userId, userName: accounts[accountIndex]!.name })
}

/** A station to which `organisation` can give tasks. */
const station = stations.find(
  ({ level, lesseeId }) => level === 3 && lesseeId === organisation.lesseeId,
)!

/** Functions by role. Each returns the field that the role adds to a user's `Identity`. */
const roles = {
  volunteer: (userId: string) => ({ vt: toVolunteerPart(takeVolunteer(userId)) }),
  leader: (userId: string) => ({
    vtGroup: toLeaderPart(teams[accounts.findIndex(({ id }) => id === userId)]!),
  }),
  /** Manager of an organisation of the highest kind, which gives tasks but doesn't receive any. */
  organisation: (userId: string) => ({ org: { ...organisation, userId, orgType: 0 } }),
  /** Manager of a centre, which gives and receives tasks. */
  centre: (userId: string) => ({ org: { ...organisation, userId } }),
  /** Manager of a station, which only receives tasks and doesn't belong to the party. */
  station(userId: string) {
    const { id, name, lesseeId } = station
    return { org: { ...organisation, id, name, lesseeId, userId, orgType: 3, isParty: 2 } }
  },
  /** Manager of an organisation that may neither publish nor assign orders. */
  guestOrganisation: (userId: string) => ({ org: { ...organisation, userId, orgType: 4 } }),
}
export type Role = keyof typeof roles

/** Replaces the roles of a user in `accounts`. A membership in the love alliance is kept. */
export function setRoles(userId: string, ...newRoles: Role[]) {
  const { loveMember } = identities[userId] ?? {}
  const parts = newRoles.map((role): Identity => roles[role](userId))
  identities[userId] = Object.assign({ ...(loveMember && { loveMember }) }, ...parts)
}

/**
 * Whether the user who sent a request is the volunteer with this id. Returns `true` if the request has no
 * user id, because some requests from browsers don't have one.
 */
export const canActAs = (request: MockRequest, volunteerId: unknown) =>
  !userIdOf(request) || identities[userIdOf(request)]?.vt?.id === volunteerId

/**
 * Whether the user who sent a request manages the organisation or leads the team with this id. Like `canActAs`,
 * returns `true` if the request has no user id.
 */
export function canManage(request: MockRequest, id: unknown) {
  const { org, vtGroup } = identities[userIdOf(request)] ?? {}
  return !userIdOf(request) || org?.id === id || vtGroup?.id === id
}

/** Ids of the volunteers and teams that each user follows, by user id, the latest last. */
const followedIdsByUser = new Map<string, Set<string>>([
  [
    lin!.id,
    new Set([...volunteers.slice(100, 112), volunteers[2]!, teams[40]!].map(({ id }) => id)),
  ],
  // Guests share this user id in requests that need one.
  [settings.VITE_PRACTICE_READER!, new Set([volunteers[1]!.id])],
])

/** Lets a user follow or unfollow a volunteer or a team. */
export function setFollowing(userId: string, id: string, isFollowed: boolean) {
  const ids = followedIdsByUser.get(userId) ?? new Set()
  followedIdsByUser.set(userId, ids)
  if (isFollowed) ids.add(id)
  else ids.delete(id)
}

export const isFollowing = (userId: string, id: string) =>
  followedIdsByUser.get(userId)?.has(id) ?? false

/** Returns the number of users who follow a volunteer or a team. */
export const countFollowers = (id: string) =>
  [...followedIdsByUser.values()].filter((ids) => ids.has(id)).length

/** Returns the ids of the volunteers and teams that a user follows, the latest first. */
export const followedIds = (userId: string) => [...(followedIdsByUser.get(userId) ?? [])].reverse()

/** Returns a volunteer in the form used in lists. `isSubcribe` is 1 if this user follows the volunteer. */
export const toVolunteerRow = (userId: string, volunteer: Volunteer) => {
  const { id: vtId, userName, headImg, serviceDuration, skill } = volunteer
  const isSubcribe = isFollowing(userId, vtId) ? 1 : 0
  return { vtId, userName, headImg, serviceDuration, skill, isSubcribe }
}

/**
 * Codes of messages with a general text: that something was rejected if the code ends with `_no`, otherwise
 * that there is news.
 */
const REVIEW_CODES =
  `active_pass active_no active_recruitment_pass active_recruitment_no show_pass show_no receive_arrange
    volunteer_org_receive_order volunteer_receive_order receive_order_pass receive_order_no finish_order
    to_volunteer_receive_order to_org_receive_order wish_publish_pass wish_publish_no wish_publish_claim
    wish_service_feedback wish_service_feedback_pass wish_service_feedback_no commit_practical_task
    commit_receive_practical_task base_booking_pass base_booking_no love_union_pass love_union_no
    love_union_information_pass love_union_information_no`.split(/\s+/)

/** Titles and contents of messages by code. Responses add the titles of messages about news. */
const MESSAGE_TEXTS: Record<string, [title: string, content: string]> = {
  question: ['', ''],
  answer: ['您的提问有了新回答', ''],
  user_audit_failed: ['您的头像未通过审核', ''],
  subscribe: ['', '快去看看TA的主页'],
  forum_comment: ['清晨的滨江步道', '下次一起去'],
  forum_comment_replay: ['哪里可以领分类垃圾桶？', '社区服务站就有'],
  news_comment_replay: ['', '我也这么想'],
  media_comment_replay: ['', '辛苦了'],
  media_apply_no: ['您的媒体号申请未通过', ''],
  volunteer_receive_apply: ['您收到一条志愿者申请', '请尽快审核'],
  volunteer_apply_pass: ['您的志愿者申请已通过', '欢迎加入'],
  volunteer_apply_no: ['您的志愿者申请未通过', '身份证号码有误'],
  news: ['', '点击查看详情'],
  comment: ['您的评论被精选', '说得好'],
  ...Object.fromEntries(
    REVIEW_CODES.map((code): [string, [string, string]] => {
      const title = code.endsWith('_no') ? '您提交的内容未通过审核' : '您有一条新的进展'
      return [code, [title, '滨江路清洁行动']]
    }),
  ),
  /** A code that the mini-app doesn't know, as if it had been added later. */
  practice_festival: ['志愿者节倒计时', '点击查看安排'],
}

const MESSAGE_URLS: Record<string, string> = {
  forum_comment: 'https://www.velmor.example/practice/index.html',
  forum_comment_replay: 'https://www.velmor.example/practice/index.html',
  subscribe: 'javascript:alert(1)',
}

/**
 * Creates one message for each code. `contentId` and `bizId` are placeholders, which the response replaces
 * with the ids of records.
 */
const createMessages = () =>
  Object.entries(MESSAGE_TEXTS).map(([msgCode, [title, content]], index) => ({
    id: hashId(`practice/message/${msgCode}`),
    msgCode,
    title,
    content,
    isRead: 0,
    sendUserName: localNames.name![index % localNames.name!.length]!,
    remark: index % 11 === 10 ? '请在三日内处理' : '',
    contentId: msgCode === 'show_pass' || msgCode.startsWith('love') ? '' : 'content',
    bizId: 'biz',
    contentType: 0,
    jumpUrl: MESSAGE_URLS[msgCode] ?? '',
    createTime: minutesAgo(index * 190),
  }))

/** Messages of the platform to each user, by user id. */
export const messages: Record<string, ReturnType<typeof createMessages>> = {
  [lin!.id]: createMessages(),
  [chen!.id]: createMessages().slice(9, 12),
}
