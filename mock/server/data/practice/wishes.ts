/*
 * Builds the sample wishes once, when the module loads, and finds them by id. For each index, the
 * fixed tables supply a text and a situation, which are combined with an author, a place and a
 * volunteer into one record. The records stay in one shared array, so a change to a wish from
 * `findWish` is visible to later lookups.
 */
import { accounts } from '../../../accounts.ts'
import { times } from '../../times.ts'
import { hashId, imageUrl, minutesAgo } from '../common.ts'
import { people } from '../people.ts'
import { createNewId } from '../reactions.ts'
import { APPROVED, PENDING, REJECTED } from './activities.ts'
import { createPlace, districtAt, localNames } from './areas.ts'
import { volunteers, type Volunteer } from './people.ts'

/** Values of `claimState` for approved wishes. `REPORTED`: the volunteer's feedback is being reviewed. */
export const FREE = 1
export const CLAIMED = 2
export const REPORTED = 3
/**
 * The values must rise with progress, because `wishes` tests `claimState >= REPORTED` to decide
 * which wishes have feedback.
 */
export const GRANTED = 4

const WISHES: [title: string, content: string][] = [
  ['想要一双防滑的鞋', '爷爷腿脚不好，下雨天出门总让人担心。'],
  ['想请人教我用手机挂号', '孩子在外地，不好意思总打电话问。'],
  ['100% 想学二胡', '家里有一把旧的，缺一根弦。'],
  ['修一修楼道的灯', '晚上接孩子放学，三楼总是黑的。'],
]

/**
 * Fields that replace the defaults of a wish. A missing field keeps its default, so a pending or
 * rejected wish still has the claim state `FREE`.
 */
interface Situation {
  state?: number
  claimState?: number
  satisfaction?: number
  auditOpinion?: string
}

/**
 * States of the wishes of each user in `accounts`, in turn. `{}` is an approved wish that nobody has claimed.
 */
const OWN_SITUATIONS: Situation[] = [
  {},
  { claimState: CLAIMED },
  { claimState: GRANTED },
  { claimState: GRANTED, satisfaction: 5 },
  { state: PENDING },
  { state: REJECTED, auditOpinion: '请不要在正文里写身份证号' },
  { claimState: REPORTED },
]

/** States of other people's wishes. The first volunteer has claimed all wishes with a `claimState`. */
const OTHER_SITUATIONS: Situation[] = [
  {},
  { claimState: CLAIMED },
  {},
  { claimState: REPORTED },
  {},
  { claimState: GRANTED, satisfaction: 4 },
]

const createImages = (seed: string, count: number) =>
  times(count, (index) => ({
    id: `${seed}-${index}`,
    path: imageUrl('city/street', `${seed}-${index}`, 480, 480),
  }))

/** A volunteer's report on how they granted a wish. */
export interface Feedback {
  id: string
  state: number
  volunteerName: string
  volunteerPortrait: string
  createTime: string
  content: string
  fileList: object[]
}

/**
 * Creates a report dated now. Its id comes from `createNewId`, so it isn't derived from the wish.
 */
export const createFeedback = (
  { userName, headImg }: Pick<Volunteer, 'userName' | 'headImg'>,
  content: string,
  fileList: object[],
  state = PENDING,
): Feedback => ({
  id: createNewId('practice/feedback'),
  state,
  content,
  fileList,
  volunteerName: userName,
  volunteerPortrait: headImg,
  createTime: minutesAgo(0),
})

/** All wishes. Every third one is a wish of a user in `accounts`. */
export const wishes = times(64, (index) => {
  const id = hashId(`practice/wish/${index}`)
  const area = districtAt(index)
  const place = createPlace(area, id)
  const [title, content] = WISHES[index % WISHES.length]!
  // Accounts change with each own wish, and situations after every three. Wish 21 has the value 7,
  // so it belongs to `accounts[1]` and gets `OWN_SITUATIONS[2]`. The 22 own wishes take all three
  // accounts through all seven situations.
  const accountWishIndex = Math.floor(index / 3)
  const account = index % 3 ? undefined : accounts[accountWishIndex % 3]!
  const person = people[3 + (index % 20)]!
  const situation = account
    ? OWN_SITUATIONS[Math.floor(accountWishIndex / 3) % OWN_SITUATIONS.length]!
    : OTHER_SITUATIONS[index % OTHER_SITUATIONS.length]!
  const { claimState = FREE } = situation
  const volunteer = volunteers[account ? 4 : 0]!
  // A rejected first attempt, then a second report that is approved only if the wish is granted.
  const feedbackList = [
    createFeedback(volunteer, '还没办好', [], REJECTED),
    createFeedback(
      volunteer,
      '送到了，老人试过，很合脚。',
      createImages(`feedback${index}`, 2),
      claimState === GRANTED ? APPROVED : PENDING,
    ),
  ]
  // The order matters: `situation` must follow the defaults that it overrides. A free wish gets no
  // volunteer id, although `volunteer` is set for every wish.
  return {
    id,
    title,
    content,
    lesseeId: area.lesseeId,
    ...place,
    region: place.regionFirst + place.regionSecond + place.regionThird,
    userId: account?.id ?? person.id,
    userName: account?.name ?? person.name,
    userPortrait: account ? '' : person.portrait,
    contacts: localNames.name![index % 10]!,
    contactNumber: '13900001234',
    createTime: minutesAgo(90 + index * 700),
    state: APPROVED,
    claimState,
    satisfaction: 0,
    auditOpinion: '',
    ...situation,
    volunteerId: claimState === FREE ? '' : volunteer.id,
    fileList: createImages(`wish${index}`, [0, 1, 12, 3][index % 4]!) as object[],
    feedbackList: claimState >= REPORTED ? feedbackList : [],
  }
})
export type Wish = (typeof wishes)[number]

export const findWish = (id: unknown) => wishes.find((wish) => wish.id === id)
