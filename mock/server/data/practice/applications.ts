import { accounts } from '../../../accounts.ts'
import { createRandom } from '../../random.ts'
import { times } from '../../times.ts'
import { hashId, minutesAgo } from '../common.ts'
import { APPROVED, PENDING, REJECTED } from './activities.ts'
import { createPlace, dictionaryCodes, districtAt } from './areas.ts'
import {
  identities,
  organisation,
  teams,
  volunteerIdAt,
  volunteers,
  type Volunteer,
} from './people.ts'

/** A day in minutes. */
const DAY = 24 * 60

/** Creates the personal details that a volunteer gave in their application. */
export function createPersonalDetails(volunteer: Volunteer) {
  const { id, userId, userName, skill, volunteerType, lesseeId } = volunteer
  const account = accounts.find((candidate) => candidate.id === userId)
  const random = createRandom(`${id}/personalia`)
  const birthYear = 1950 + Math.floor(random.between(0, 50))
  const area = times(8, districtAt).find((district) => district.lesseeId === lesseeId)!
  return {
    userName,
    skill,
    volunteerType,
    gender: account?.sex ?? random.pick([1, 2]),
    birth: `${birthYear}-06-15`,
    idCard: `360103${birthYear}0615${Math.floor(random.between(100, 999))}X`,
    phone: account?.phone ?? `139${Math.floor(random.between(10_000_000, 99_999_999))}`,
    politicalAffiliation: random.pick(dictionaryCodes(3)),
    topDegree: random.pick(dictionaryCodes(4)),
    department: random.pick(['', '市第二人民医院', '退休']),
    ...createPlace(area, id),
    briefIntr: random.pick(['', '周末有空', '热心肠，平时喜欢帮邻居修修补补，随叫随到。']),
  }
}
type PersonalDetails = ReturnType<typeof createPersonalDetails>

/** An application to become a volunteer of an organisation. */
export interface Application extends Partial<PersonalDetails> {
  id: string
  userId: string
  userName: string
  /** Id of the new volunteer. Empty until the application is approved. */
  vtId: string
  orgId: string
  orgName: string
  /** 1: application, 3: the volunteer has deregistered. */
  applyType: number
  auditStatus: number
  applyTime: string
  examineTime: string
  rejectReason: string
}

const REJECT_REASONS = ['', '身份证号码与姓名不符，请核对后重新提交', '请补充个人特长']

/** All applications. Those that exist from the start are addressed to `organisation`. */
export const applications: Application[] = times(30, (index) => {
  const volunteer = volunteers[60 + index]!
  const auditStatus = index < 13 ? PENDING : index < 24 ? APPROVED : REJECTED
  return {
    ...createPersonalDetails(volunteer),
    id: hashId(`practice/application/${index}`),
    userId: volunteer.userId,
    vtId: auditStatus === APPROVED ? volunteer.id : '',
    orgId: organisation.id,
    orgName: organisation.name,
    applyType: index === 14 ? 3 : 1,
    auditStatus,
    applyTime: minutesAgo((index + 1) * 400),
    examineTime: auditStatus === PENDING ? '' : minutesAgo(index * 200),
    rejectReason: auditStatus === REJECTED ? REJECT_REASONS[index % REJECT_REASONS.length]! : '',
  }
})

/** Makes the applicant a volunteer. */
export function createVolunteer(application: Application) {
  const { userId, userName, skill = '', volunteerType = '', orgId } = application
  const id = volunteerIdAt(volunteers.length)
  const { lesseeId } = organisation
  volunteers.push({
    id,
    userId,
    userName,
    skill,
    volunteerType,
    orgId,
    lesseeId,
    headImg: '',
    serviceDuration: 0,
    teamId: '',
  })
  application.vtId = id
  identities[userId] = { ...identities[userId], vt: { id, userName, lesseeId } }
}

/** Ids of the members of each team, by the team's id. The first team has more members than fit on one page. */
export const teamMembers = new Map(
  teams.map((team, teamIndex) => [
    team.id,
    new Set(
      volunteers
        .filter((volunteer, index) => volunteer.teamId === team.id || (!teamIndex && index < 23))
        .map(({ id }) => id),
    ),
  ]),
)
teamMembers.get(teams[3]!.id)!.add(volunteers[0]!.id)

/** An application of a volunteer to join a team. */
interface TeamApplication {
  id: string
  teamId: string
  vtId: string
  userName: string
  state: number
  applyTime: string
  examineTime: string
  reason: string
}

/** All applications to join a team. Those that exist from the start are for the first team. */
export const teamApplications: TeamApplication[] = times(20, (index) => {
  const state = index < 12 ? PENDING : index < 16 ? APPROVED : REJECTED
  const volunteer = volunteers[(state === APPROVED ? 0 : 30) + index]!
  return {
    id: hashId(`practice/joining/${index}`),
    teamId: teams[0]!.id,
    vtId: volunteer.id,
    userName: volunteer.userName,
    state,
    applyTime: minutesAgo((index + 1) * DAY),
    examineTime: state === PENDING ? '' : minutesAgo(index * 900),
    reason: state === REJECTED && index % 2 ? '队伍暂时满员，名额空出后会再联系您，谢谢理解' : '',
  }
})

export const isMemberOrApplicant = (teamId: string, volunteerId = '') =>
  !!teamMembers.get(teamId)?.has(volunteerId) ||
  teamApplications.some(
    ({ state, ...application }) =>
      application.teamId === teamId && application.vtId === volunteerId && state === PENDING,
  )
