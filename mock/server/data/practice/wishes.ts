import { accounts } from '../../../accounts.ts'
import { idOf, minutesAgo, picture } from '../common.ts'
import { people } from '../people.ts'
import { newId } from '../reactions.ts'
import { APPROVED, REJECTED, WAITING } from './activities.ts'
import { areaAt, names, placeIn } from './areas.ts'
import { volunteers, type Volunteer } from './people.ts'

/** How far an approved wish has come. */
export const FREE = 1
export const CLAIMED = 2
export const REPORTED = 3
export const GRANTED = 4

const WISHES: [title: string, content: string][] = [
  ['想要一双防滑的鞋', '爷爷腿脚不好，下雨天出门总让人担心。'],
  ['想请人教我用手机挂号', '孩子在外地，不好意思总打电话问。'],
  ['100% 想学二胡', '家里有一把旧的，缺一根弦。'],
  ['修一修楼道的灯', '晚上接孩子放学，三楼总是黑的。'],
]

interface Standing {
  state?: number
  claimState?: number
  satisfaction?: number
  auditOpinion?: string
}

/** How an account owner's own wishes stand, by turns. */
const OWN: Standing[] = [
  {},
  { claimState: CLAIMED },
  { claimState: GRANTED },
  { claimState: GRANTED, satisfaction: 5 },
  { state: WAITING },
  { state: REJECTED, auditOpinion: '请不要在正文里写身份证号' },
  { claimState: REPORTED },
]

/** Others' wishes: the first volunteer has claimed every third of those. */
const OTHERS: Standing[] = [
  {},
  { claimState: CLAIMED },
  {},
  { claimState: REPORTED },
  {},
  { claimState: GRANTED, satisfaction: 4 },
]

const pictures = (seed: string, count: number) =>
  Array.from({ length: count }, (_, nth) => ({
    id: `${seed}-${nth}`,
    path: picture('city/street', `${seed}-${nth}`, 480, 480),
  }))

export interface Feedback {
  id: string
  state: number
  volunteerName: string
  volunteerPortrait: string
  createTime: string
  content: string
  fileList: object[]
}

export const feedbackOf = (
  { userName: volunteerName, headImg: volunteerPortrait }: Pick<Volunteer, 'userName' | 'headImg'>,
  content: string,
  fileList: object[],
  state = WAITING,
): Feedback => ({
  id: newId('practice/feedback'),
  state,
  content,
  fileList,
  volunteerName,
  volunteerPortrait,
  createTime: minutesAgo(0),
})

export const wishes = Array.from({ length: 64 }, (_, at) => {
  const id = idOf(`practice/wish/${at}`)
  const area = areaAt(at)
  const where = placeIn(area, id)
  const [title, content] = WISHES[at % WISHES.length]!
  const nth = Math.floor(at / 3)
  const asker = at % 3 ? undefined : accounts[nth % 3]!
  const person = people[3 + (at % 20)]!
  const standing = asker ? OWN[Math.floor(nth / 3) % OWN.length]! : OTHERS[at % OTHERS.length]!
  const { claimState = FREE } = standing
  const volunteer = volunteers[asker ? 4 : 0]!
  // A first report was rejected, and is kept.
  const reports = [
    feedbackOf(volunteer, '还没办好', [], REJECTED),
    feedbackOf(
      volunteer,
      '送到了，老人试过，很合脚。',
      pictures(`feedback${at}`, 2),
      claimState === GRANTED ? APPROVED : WAITING,
    ),
  ]
  return {
    id,
    title,
    content,
    lesseeId: area.lesseeId,
    ...where,
    region: where.regionFirst + where.regionSecond + where.regionThird,
    userId: asker?.id ?? person.id,
    userName: asker?.name ?? person.name,
    userPortrait: asker ? '' : person.portrait,
    contacts: names.name![at % 10]!,
    contactNumber: '13900001234',
    createTime: minutesAgo(90 + at * 700),
    state: APPROVED,
    claimState,
    satisfaction: 0,
    auditOpinion: '',
    ...standing,
    volunteerId: claimState === FREE ? '' : volunteer.id,
    fileList: pictures(`wish${at}`, [0, 1, 12, 3][at % 4]!) as object[],
    feedbackList: claimState >= REPORTED ? reports : ([] as Feedback[]),
  }
})
export type Wish = (typeof wishes)[number]

export const findWish = (id: unknown) => wishes.find((one) => one.id === id)
