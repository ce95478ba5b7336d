import { accounts } from '../../../accounts.ts'
import { createRandom } from '../../random.ts'
import { times } from '../../times.ts'
import { hashId, imageUrl, minutesAgo } from '../common.ts'
import { people } from '../people.ts'
import { APPROVED, PENDING, REJECTED } from './activities.ts'
import { createPlace, districtAt, localNames, publicPageUrl } from './areas.ts'
import { identities } from './people.ts'

const [lin, chen] = accounts

/** A member of the love alliance, whose members offer help, or an applicant for membership. */
export interface AllianceMember {
  id: string
  userId: string
  /** 1: organisation, 2: person. */
  type: number
  /** Name of the organisation. */
  objName: string
  state: number
  auditOpinion: string
  [field: string]: unknown
}

function createMember(
  { id: userId, name, phone }: (typeof accounts)[number],
  state: number,
  organisationName = '',
): AllianceMember {
  const id = hashId(`practice/member/${userId}`)
  const place = createPlace(districtAt(0), id)
  return {
    id,
    userId,
    state,
    type: organisationName ? 1 : 2,
    objName: organisationName,
    contacts: name,
    contactNumber: phone,
    ...place,
    region: place.regionFirst + place.regionSecond + place.regionThird,
    introduce: '想为街坊邻居做点力所能及的事。',
    auditOpinion: state === REJECTED ? '请上传与机构名称一致的联系人' : '',
  }
}

export const allianceMembers: AllianceMember[] = [
  createMember(lin!, APPROVED),
  createMember(chen!, REJECTED, '志远家电维修部'),
]

/** Copies the state of a membership to the user's identity. Call it after each change. */
export function updateIdentity({ id, userId, state, objName }: AllianceMember) {
  identities[userId] = { ...identities[userId], loveMember: { id, state, objName } }
}
allianceMembers.forEach(updateIdentity)

/** Sets the state of a user's membership. Removes the membership if `state` is 0 or missing. */
export function setMembership(userId: string, state?: number) {
  const index = allianceMembers.findIndex((member) => member.userId === userId)
  const [oldMember] = index < 0 ? [] : allianceMembers.splice(index, 1)
  delete identities[userId]?.loveMember
  if (!state) return
  const account = accounts.find(({ id }) => id === userId)!
  const member = createMember(account, state, oldMember?.objName)
  allianceMembers.push(member)
  updateIdentity(member)
}

const OFFERS: [title: string, content: string, scene: string][] = [
  ['免费修伞磨刀', '每周六上午，在小区北门。\n\n自带雨伞和刀具就行。', 'city/street'],
  ['多余的婴儿床送给需要的人', '九成新，可以帮忙送上门。', 'city/site'],
  ['环卫工人爱心早餐', '豆浆、油条、热粥，一直到天冷结束。', 'food/noodles'],
  ['给留守老人拍张像样的照片', '带上相机和打印机，当场就能拿到。', 'portrait/elder'],
]

/** Help that members of the alliance offer. */
export const loveOffers = times(46, (index) => {
  const id = hashId(`practice/love/${index}`)
  const area = districtAt(index)
  const place = createPlace(area, id)
  const random = createRandom(id)
  const [title, content, scene] = OFFERS[index % OFFERS.length]!
  const member =
    index % 3 === 1 ? allianceMembers[0]! : index % 9 === 5 ? allianceMembers[1]! : undefined
  const person = random.pick(people.slice(3))
  const state = member ? [APPROVED, PENDING, REJECTED][Math.floor(index / 3) % 3]! : APPROVED
  const isByOrganisation = index % 2 === 0
  return {
    id,
    title,
    content,
    lesseeId: area.lesseeId,
    ...place,
    state,
    memberId: member?.id ?? hashId(`practice/member/${person.id}`),
    memberType: member?.type ?? 2,
    subjectName: member ? member.objName || lin!.name : person.name,
    ...(isByOrganisation &&
      !member && { memberType: 1, subjectName: `${place.regionSecond}爱心超市` }),
    region: place.regionFirst + place.regionSecond + place.regionThird,
    contacts: random.pick(localNames.name!),
    contactNumber: '13900001234',
    auditOpinion: state === REJECTED ? '图片里有他人的车牌号，请遮挡后再发布' : '',
    createTime: minutesAgo(50 + index * 610),
    fileList: times([1, 12, 0, 3][index % 4]!, (imageIndex) => ({
      id: `${id}-${imageIndex}`,
      path_s: imageUrl(scene, `love${index}-${imageIndex}`, 480, 480),
    })) as object[],
    url: index % 5 === 4 ? '' : publicPageUrl('alliance-detail', `id=${id}`),
    likerIds: new Set(people.slice(3, 3 + (index % 7)).map((liker) => liker.id)),
  }
})
export type LoveOffer = (typeof loveOffers)[number]

/** A comment on an offer, or a reply to a comment. */
export interface LoveComment {
  id: string
  loveId: string
  lesseeId: string
  /** Id of the comment to which a reply belongs. Empty for comments. */
  firstCommentId: string
  userId: string
  userName: string
  userPortrait: string
  content: string
  createTime: string
  state: number
  replyUserName: string
  likerIds: Set<string>
}

const COMMENT_TEXTS =
  '100%|太贴心了，已经转给邻居。|x<y 那天还有吗？|上周去过，师傅手艺很好！|支持，能不能也来我们小区？'.split(
    '|',
  )
const REPLY_TEXTS = '每周都有，欢迎来|谢谢支持|可以的，人多就去|那我也报名'.split('|')

/** Numbers of comments on the first four offers. The next four offers have the same numbers, and so on. */
const COMMENT_COUNTS = [24, 11, 0, 3]

/**
 * Numbers of replies to the first four comments on an offer, and again to the next four. 14 replies don't fit
 * on one page.
 */
const REPLY_COUNTS = [14, 0, 2, 1]

export const loveComments: LoveComment[] = loveOffers.flatMap((offer, offerIndex) =>
  times(COMMENT_COUNTS[offerIndex % COMMENT_COUNTS.length]!, (index) => {
    const createComment = (
      name: string,
      content: string,
      age: number,
      personOffset = 0,
    ): LoveComment => {
      const person = people[(offerIndex + index + personOffset) % people.length]!
      return {
        id: hashId(`${offer.id}/${name}`),
        loveId: offer.id,
        lesseeId: offer.lesseeId,
        content,
        firstCommentId: '',
        userId: person.id,
        userName: person.name,
        replyUserName: '',
        userPortrait: person.portrait,
        createTime: minutesAgo(age),
        state: APPROVED,
        likerIds: new Set(people.slice(4, 4 + (index % 4)).map(({ id }) => id)),
      }
    }
    const age = 40 + index * 90
    const comment = createComment(`${index}`, COMMENT_TEXTS[index % 5]!, age)
    const replies = times(REPLY_COUNTS[index % 4]!, (replyIndex) => ({
      ...createComment(
        `${index}/${replyIndex}`,
        REPLY_TEXTS[replyIndex % 4]!,
        age - 1,
        replyIndex + 1,
      ),
      firstCommentId: comment.id,
      replyUserName: replyIndex % 3 ? comment.userName : '',
    }))
    return [comment, ...replies]
  }).flat(),
)
