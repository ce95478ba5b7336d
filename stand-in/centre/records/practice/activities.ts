/*
 * Makes up a fixed set of activities and the list of who takes part in them. Everything is built
 * once, when the module loads, so start and end times count from then. Most fields follow from the
 * position by remainders with different divisors, which mixes the cases without listing them.
 * `approved` filters again at each call, whereas `enrolments` is drawn from what was approved at
 * load.
 */
import { accounts } from '../../../accounts.ts'
import { createDice } from '../../drawing/pen.ts'
import { idOf, minutesAgo, picture } from '../common.ts'
import { areaAt, codesOf, names, placeIn } from './areas.ts'
import { teams, volunteers } from './people.ts'

const DAY = 24 * 60

/**
 * A word in braces must be a key of `names`. Just the first one in a title is filled in, since the
 * pattern has no `g` flag.
 */
const DOINGS: [title: string, scene: string][] = [
  ['{road}文明交通劝导', 'city/street'],
  ['“夕阳红”陪老人过重阳', 'portrait/elder'],
  ['{park}清洁行动', 'landscape/lake'],
  ['社区义诊进{community}', 'city/site'],
  ['孩子们的科学课', 'city/river'],
  ['{village}田间理论课堂', 'landscape/fields'],
]

/**
 * The last category has an empty id. Activities choose by `at % 5`, so none of them falls into it.
 */
export const categories = '理论宣讲 文化惠民 关爱老人 环境保护 文明交通 健康义诊'
  .split(' ')
  .map((name, at) => ({
    ...{ id: at === 5 ? '' : idOf(`practice/category/${at}`), name },
    icon: picture('city/street', `category${at}`, 96, 96),
  }))

/** Days from now on which activities begin, by their stage: not begun, recruiting, running, over. */
const BEGINS = [9, 3, -1, -20]

/** Managers see all states; everybody else sees only what was approved. */
const APPROVED = 2

export const activities = Array.from({ length: 96 }, (_, at) => {
  const id = idOf(`practice/activity/${at}`)
  const area = areaAt(at)
  const dice = createDice(id)
  const [title, scene] = DOINGS[at % DOINGS.length]!
  const stage = (at % 4) + 1
  // Counted in minutes ago, so a negative number lies ahead: at 1 it is -1440 × (3 - 1) = -2880,
  // two days from now. Subtracting two more days therefore gives a later end.
  const begin = -DAY * (BEGINS[at % 4]! - (at % 3))
  const team = teams[at % teams.length]!
  // Every sixth activity belongs to the second account. There `at / 6` is whole and runs through
  // the states 0 to 4: 12 gives 2, approved, and 18 gives 3, which comes with an opinion.
  const isOfManager = at % 6 === 0
  const cover = at % 10 === 9 ? '' : picture(scene, `act${at}`, 640, 360)
  return {
    ...{ id, lesseeId: area.lesseeId, ...placeIn(area, id) },
    title: title.replace(/\{(\w+)\}/, (__, word: string) => dice.pick(names[word]!)),
    ...{ type: codesOf(7)[at % 7]!, categoryId: categories[at % 5]!.id },
    ...{ startTime: minutesAgo(begin), endTime: minutesAgo(begin - 2 * DAY) },
    ...{ isRecruit: at % 7 === 6 ? 0 : 1, recruitNum: 10 + (at % 5) * 6 },
    ...{ enrollments: at % 9, waitNum: at % 3, applyNum: (at % 9) + (at % 3) },
    placeName: at % 4 === 1 ? '' : dice.pick(names.park!),
    ...{ contacts: dice.pick(names.name!), contactNumber: '0799-6123456' },
    introduce: '现场有工具和热水，来了就能上手。',
    ...{ cover, cover_s: cover },
    managerId: isOfManager ? accounts[1]!.id : idOf(`practice/user/${at}`),
    ...{ orgId: team.orgId, orgName: team.name, teamId: team.id, createrType: 2 },
    state: isOfManager ? (at / 6) % 5 : APPROVED,
    auditOpinion: isOfManager && (at / 6) % 5 === 3 ? '请补充安全预案' : '',
    stage,
  }
})

export const approved = () => activities.filter(({ state }) => state === APPROVED)

/** Who takes part: of the first activities many, among them the first volunteer. */
export const enrolments = approved().flatMap((activity, at) =>
  volunteers.slice(0, at === 0 ? 45 : at % 9).map((volunteer) => ({
    ...{ id: idOf(`${activity.id}/${volunteer.id}`), activityId: activity.id },
    ...{ volunteerId: volunteer.id, state: 2 },
  })),
)
