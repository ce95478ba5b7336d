import { accounts } from '../../../accounts.ts'
import { createDice } from '../../images/pen.ts'
import { idOf, minutesAgo } from '../common.ts'
import { APPROVED, REJECTED, WAITING } from './activities.ts'
import { areaAt, codesOf, placeIn } from './areas.ts'
import { identities, numberOf, organisation, teams, volunteers, type Volunteer } from './people.ts'

const DAY = 24 * 60

/** What a volunteer has said of themselves. */
export function personaliaOf(volunteer: Volunteer) {
  const { id, userId, userName, skill, volunteerType, lesseeId } = volunteer
  const owner = accounts.find((one) => one.id === userId)
  const dice = createDice(`${id}/personalia`)
  const year = 1950 + Math.floor(dice.between(0, 50))
  const area = [...Array(8).keys()].map(areaAt).find((one) => one.lesseeId === lesseeId)!
  return {
    userName,
    skill,
    volunteerType,
    gender: owner?.sex ?? dice.pick([1, 2]),
    birth: `${year}-06-15`,
    idCard: `360103${year}0615${Math.floor(dice.between(100, 999))}X`,
    phone: owner?.phone ?? `139${Math.floor(dice.between(10_000_000, 99_999_999))}`,
    politicalAffiliation: dice.pick(codesOf(3)),
    topDegree: dice.pick(codesOf(4)),
    department: dice.pick(['', '市第二人民医院', '退休']),
    ...placeIn(area, id),
    briefIntr: dice.pick(['', '周末有空', '热心肠，平时喜欢帮邻居修修补补，随叫随到。']),
  }
}
type Personalia = ReturnType<typeof personaliaOf>

export interface Application extends Partial<Personalia> {
  id: string
  userId: string
  userName: string
  /** The volunteer whom it has made. */
  vtId: string
  orgId: string
  orgName: string
  /** 3 for who has signed off again. */
  applyType: number
  auditStatus: number
  applyTime: string
  examineTime: string
  rejectReason: string
}

const OPINIONS = ['', '身份证号码与姓名不符，请核对后重新提交', '请补充个人特长']

/** Who wants to be a volunteer of the organisation, or has become one. */
export const applications: Application[] = Array.from({ length: 30 }, (_, at) => {
  const volunteer = volunteers[60 + at]!
  const auditStatus = at < 13 ? WAITING : at < 24 ? APPROVED : REJECTED
  return {
    ...personaliaOf(volunteer),
    id: idOf(`practice/application/${at}`),
    userId: volunteer.userId,
    vtId: auditStatus === APPROVED ? volunteer.id : '',
    orgId: organisation.id,
    orgName: organisation.name,
    applyType: at === 14 ? 3 : 1,
    auditStatus,
    applyTime: minutesAgo((at + 1) * 400),
    examineTime: auditStatus === WAITING ? '' : minutesAgo(at * 200),
    rejectReason: auditStatus === REJECTED ? OPINIONS[at % OPINIONS.length]! : '',
  }
})

/** Makes somebody a volunteer. */
export function admit(application: Application) {
  const { userId, userName, skill = '', volunteerType = '', orgId } = application
  const id = numberOf(volunteers.length)
  const { lesseeId } = organisation
  const volunteer = { id, userId, userName, skill, volunteerType, orgId, lesseeId }
  volunteers.push({ ...volunteer, headImg: '', serviceDuration: 0, teamId: '' })
  application.vtId = id
  identities[userId] = { ...identities[userId], vt: { id, userName, lesseeId } }
}

/** Who belongs to a team, by its id; the first has more than a page of members. */
export const members = new Map(
  teams.map(({ id }, at) => [
    id,
    new Set(
      volunteers.filter((one, nth) => one.teamId === id || (!at && nth < 23)).map((one) => one.id),
    ),
  ]),
)
members.get(teams[3]!.id)!.add(volunteers[0]!.id)

/** Somebody who wants to join a team. */
interface Joining {
  id: string
  teamId: string
  vtId: string
  userName: string
  state: number
  applyTime: string
  examineTime: string
  reason: string
}

export const joinings: Joining[] = Array.from({ length: 20 }, (_, at) => {
  const state = at < 12 ? WAITING : at < 16 ? APPROVED : REJECTED
  const { id: vtId, userName } = volunteers[(state === APPROVED ? 0 : 30) + at]!
  return {
    id: idOf(`practice/joining/${at}`),
    teamId: teams[0]!.id,
    vtId,
    userName,
    state,
    applyTime: minutesAgo((at + 1) * DAY),
    examineTime: state === WAITING ? '' : minutesAgo(at * 900),
    reason: state === REJECTED && at % 2 ? '队伍暂时满员，名额空出后会再联系您，谢谢理解' : '',
  }
})

/** 1 for who belongs to a team, or has asked to. */
export const isIn = (teamId: string, vtId = '') =>
  members.get(teamId)?.has(vtId) ||
  joinings.some((one) => one.teamId === teamId && one.vtId === vtId && one.state === WAITING)
    ? 1
    : 0
