import { accounts } from '../../../accounts.ts'
import { createDice } from '../../images/pen.ts'
import { idOf, minutesAgo, picture } from '../common.ts'
import { people } from '../people.ts'
import { APPROVED, REJECTED, WAITING } from './activities.ts'
import { areaAt, names, placeIn, publicPage } from './areas.ts'
import { identities } from './people.ts'

const [lin, chen] = accounts

/** Somebody who belongs to the alliance, or wants to; 1 is an organisation, 2 a person. */
export interface Member {
  id: string
  userId: string
  type: number
  objName: string
  state: number
  auditOpinion: string
  [field: string]: unknown
}

const memberOf = (
  { id: userId, name: contacts, phone: contactNumber }: (typeof accounts)[number],
  state: number,
  objName = '',
): Member => {
  const id = idOf(`practice/member/${userId}`)
  const where = placeIn(areaAt(0), id)
  return {
    id,
    userId,
    state,
    type: objName ? 1 : 2,
    objName,
    contacts,
    contactNumber,
    ...where,
    region: where.regionFirst + where.regionSecond + where.regionThird,
    introduce: '想为街坊邻居做点力所能及的事。',
    auditOpinion: state === REJECTED ? '请上传与机构名称一致的联系人' : '',
  }
}

export const allies: Member[] = [
  memberOf(lin!, APPROVED),
  memberOf(chen!, REJECTED, '志远家电维修部'),
]

/** Tells the platform how a member stands by now. */
export function admitAlly({ id, userId, state, objName }: Member) {
  identities[userId] = { ...identities[userId], loveMember: { id, state, objName } }
}
allies.forEach(admitAlly)

/** Gives an account owner a membership in that state, or takes it away. */
export function ally(userId: string, state?: number) {
  const at = allies.findIndex((one) => one.userId === userId)
  const [former] = at < 0 ? [] : allies.splice(at, 1)
  delete identities[userId]?.loveMember
  if (!state) return
  const account = accounts.find(({ id }) => id === userId)!
  const member = memberOf(account, state, former?.objName)
  allies.push(member)
  admitAlly(member)
}

const OFFERS: [title: string, content: string, scene: string][] = [
  ['免费修伞磨刀', '每周六上午，在小区北门。\n\n自带雨伞和刀具就行。', 'city/street'],
  ['多余的婴儿床送给需要的人', '九成新，可以帮忙送上门。', 'city/site'],
  ['环卫工人爱心早餐', '豆浆、油条、热粥，一直到天冷结束。', 'food/noodles'],
  ['给留守老人拍张像样的照片', '带上相机和打印机，当场就能拿到。', 'portrait/elder'],
]

export const loves = Array.from({ length: 46 }, (_, at) => {
  const id = idOf(`practice/love/${at}`)
  const area = areaAt(at)
  const where = placeIn(area, id)
  const dice = createDice(id)
  const [title, content, scene] = OFFERS[at % OFFERS.length]!
  const owner = at % 3 === 1 ? allies[0]! : at % 9 === 5 ? allies[1]! : undefined
  const person = dice.pick(people.slice(3))
  const state = owner ? [APPROVED, WAITING, REJECTED][Math.floor(at / 3) % 3]! : APPROVED
  const isOrganisation = at % 2 === 0
  return {
    id,
    title,
    content,
    lesseeId: area.lesseeId,
    ...where,
    state,
    memberId: owner?.id ?? idOf(`practice/member/${person.id}`),
    memberType: owner?.type ?? 2,
    subjectName: owner ? owner.objName || lin!.name : person.name,
    ...(isOrganisation &&
      !owner && { memberType: 1, subjectName: `${where.regionSecond}爱心超市` }),
    region: where.regionFirst + where.regionSecond + where.regionThird,
    contacts: dice.pick(names.name!),
    contactNumber: '13900001234',
    auditOpinion: state === REJECTED ? '图片里有他人的车牌号，请遮挡后再发布' : '',
    createTime: minutesAgo(50 + at * 610),
    fileList: Array.from({ length: [1, 12, 0, 3][at % 4]! }, (__, nth) => ({
      id: `${id}-${nth}`,
      path_s: picture(scene, `love${at}-${nth}`, 480, 480),
    })) as object[],
    url: at % 5 === 4 ? '' : publicPage('alliance-detail', `id=${id}`),
    praisers: new Set(people.slice(3, 3 + (at % 7)).map((one) => one.id)),
  }
})
export type Love = (typeof loves)[number]

export interface LoveComment {
  id: string
  loveId: string
  lesseeId: string
  /** The comment of the first level that it stands below; empty for one of those. */
  firstCommentId: string
  userId: string
  userName: string
  userPortrait: string
  content: string
  createTime: string
  state: number
  replyUserName: string
  praisers: Set<string>
}

const SAID =
  '100%|太贴心了，已经转给邻居。|x<y 那天还有吗？|上周去过，师傅手艺很好！|支持，能不能也来我们小区？'
const ANSWERED = '每周都有，欢迎来|谢谢支持|可以的，人多就去|那我也报名'.split('|')

/** How many comments the first things have; the others go round. */
const COUNTS = [24, 11, 0, 3]

/** Some comments have more answers than a page. */
const ANSWERS = [14, 0, 2, 1]

export const comments: LoveComment[] = loves.flatMap((love, at) =>
  Array.from({ length: COUNTS[at % COUNTS.length]! }, (_, nth) => {
    const say = (name: string, content: string, minutes: number, of = 0): LoveComment => {
      const person = people[(at + nth + of) % people.length]!
      return {
        id: idOf(`${love.id}/${name}`),
        loveId: love.id,
        lesseeId: love.lesseeId,
        content,
        firstCommentId: '',
        userId: person.id,
        userName: person.name,
        replyUserName: '',
        userPortrait: person.portrait,
        createTime: minutesAgo(minutes),
        state: APPROVED,
        praisers: new Set(people.slice(4, 4 + (nth % 4)).map(({ id }) => id)),
      }
    }
    const first = say(`${nth}`, SAID.split('|')[nth % 5]!, 40 + nth * 90)
    const answers = Array.from({ length: ANSWERS[nth % 4]! }, (__, deep) => ({
      ...say(`${nth}/${deep}`, ANSWERED[deep % 4]!, 39 + nth * 90, deep + 1),
      firstCommentId: first.id,
      replyUserName: deep % 3 ? first.userName : '',
    }))
    return [first, ...answers]
  }).flat(),
)
