/*
 * Makes up the services that volunteers offer and the orders placed for them, once at load.
 * Services come first because each order copies the id, name and cover of one. Remainders of the
 * position decide state, owner and optional fields, so that the combinations vary but stay the
 * same from run to run.
 */
import { accounts } from '../../../accounts.ts'
import { createDice } from '../../drawing/pen.ts'
import { idOf, minutesAgo, picture } from '../common.ts'
import { areaAt, codesOf, names, placeIn } from './areas.ts'
import { teams, volunteers } from './people.ts'

/**
 * Taken by position, so `accounts` needs at least three entries, and their order decides who owns
 * what.
 */
const [lin, chen, wang] = accounts

const OFFERS = '上门理发 空调清洗 量血压测血糖 陪诊 磨刀修伞 书法辅导 法律咨询 手机课堂'.split(' ')

/** What is offered; the account owners offer some themselves, in all states. */
export const services = Array.from({ length: 52 }, (_, at) => {
  const id = idOf(`practice/service/${at}`)
  const area = areaAt(at)
  const where = placeIn(area, id)
  const { regionFirst, regionFirstCode, regionSecond, regionSecondCode } = where
  const first = { regionLevel: 1, regionFirst, regionFirstCode }
  const second = { ...first, regionLevel: 2, regionSecond, regionSecondCode }
  // Positions 2, 6, 10 and so on go to the first team. The others use their own position as index,
  // so the list of teams must be long enough for it.
  const team = teams[at % 4 === 2 ? 0 : at]!
  // Own services run through states 1 to 5: 8 gives (2 % 5) + 1 = 3, the state that comes with a
  // reason.
  const isOwn = at % 4 === 0
  return {
    ...{ id, name: OFFERS[at % OFFERS.length]!, lesseeId: area.lesseeId },
    serviceType: codesOf(8)[at % 7]!,
    state: isOwn ? ((at / 4) % 5) + 1 : 2,
    reason: isOwn && (at / 4) % 5 === 2 ? '请补充服务资质' : '',
    ...{ createrType: at % 2 ? 1 : 2, volunteerName: at % 2 ? '李师傅' : team.name, orgName: '' },
    ...{ volunteerId: volunteers[at % 4 === 1 ? 0 : at]!.id, teamId: team.id, orgId: team.orgId },
    managerId: isOwn ? (at % 8 ? lin!.id : chen!.id) : '',
    regions: [[], [first], [second]][at % 3]!,
    ...{ createtime: minutesAgo(200 + at * 900), orderNum: at % 12 },
    coverImg_s: at % 7 === 6 ? '' : picture('city/site', `service${at}`, 432, 324),
    isParty: at % 6 === 5 ? 1 : 2,
  }
})

/** Orders in all states; who ordered, who dispatches and who was sent is named in each. */
export const orders = Array.from({ length: 60 }, (_, at) => {
  const id = idOf(`practice/order/${at}`)
  // Steps of five through 52 services reach each one once before any repeats: order 11 takes 55 %
  // 52 = 3.
  const service = services[(at * 5) % services.length]!
  const orderState = (at % 5) + 1
  const dice = createDice(id)
  // Field names alternate on purpose of variety in the data: `name` or `serviceName`, `createtime`
  // or `createTime`, so code that reads orders has to accept both. `userState` squeezes the order
  // states 1 to 5 into 1, 1, 2, 3, 3.
  return {
    ...{ id, serviceId: service.id, coverImg_s: service.coverImg_s },
    ...(at % 2 ? { name: service.name } : { serviceName: service.name }),
    ...{ orderState, score: orderState === 4 && at % 2 ? 5 : 0 },
    userId: [lin, chen, wang][at % 3]!.id,
    managerId: at % 2 ? chen!.id : lin!.id,
    volunteerId: volunteers[0]!.id,
    userState: Math.min(Math.max(orderState - 1, 1), 3),
    bookUserName: dice.pick(names.name!),
    [at % 3 ? 'createtime' : 'createTime']: minutesAgo(60 + at * 500),
  }
})
