import { approved } from '../../data/practice/activities.ts'
import { done, paged, practised, recordOf } from '../../data/practice/answers.ts'
import { isIn } from '../../data/practice/areas.ts'
import { isNamed, teams, volunteers } from '../../data/practice/people.ts'
import {
  findStation,
  organisationsBelow,
  stations,
  stationsBelow,
  type Station,
} from '../../data/practice/stations.ts'
import { wishes } from '../../data/practice/wishes.ts'
import { Refusal, type Call, type Family } from '../../server.ts'

/** Lists tell where a station is and what it has. */
const asRow = ({ id, name, level, lesseeId, starLevel, ...station }: Station) => {
  const { vtGroupTotal, vtTotal, address, areaCode, areaName, coverImg, vrCover } = station
  return {
    id,
    name,
    level,
    lesseeId,
    starLevel,
    vtGroupTotal,
    vtTotal,
    address,
    areaCode,
    areaName,
    coverImg,
    vrCover,
  }
}

/** Counts what an area has. */
function count({ query }: Call) {
  const within = ({ lesseeId }: { lesseeId: string }) => isIn(query.cLesseeId, lesseeId)
  const ofLevel = (level: number) =>
    stations.filter((station) => within(station) && station.level === level).length
  return {
    ...done,

    volunteerNum: volunteers.filter(within).length * 73,
    volGroupNum: teams.filter(within).length,
    activityNum: approved().filter(within).length,
    orgNum: stations.filter(within).length,
    placeNum: ofLevel(2),
    stationNum: ofLevel(3),
    pointNum: ofLevel(4),
    wishNum: wishes.filter((wish) => within(wish) && wish.claimState > 1).length,
  }
}

/** The stations of an area that have the number which a call names. */
const listBy = (field: 'level' | 'starLevel') =>
  paged(`cLesseeId ${field}`, ({ query }) =>
    stations
      .filter(({ lesseeId }) => isIn(query.cLesseeId, lesseeId))
      .filter((station) => station[field] === Number(query[field]))
      .filter(({ name }) => isNamed(name, query.keyword))
      .map(asRow),
  )

const listChildren = paged('level userId', ({ query }) => {
  const { centerId, placeId, stationId, level } = query
  return stationsBelow(String(centerId || placeId || stationId), Number(level)).map(asRow)
})

/** Whoever names several organisations, or none, doesn't say below which. */
function listBelowOne(call: Call) {
  const { centerId, placeId, stationId } = call.query
  const named = [centerId, placeId, stationId].filter(Boolean)
  return named.length === 1 && findStation(named[0])
    ? listChildren(call)
    : new Refusal('上级机构不明确')
}

/** Where people of the civilisation practice meet. */
export default {
  'GET practice/cpcapi/org/getOrgListByPid': practised('userId', ({ query }) => ({
    ...done,
    orgList: organisationsBelow(String(query.pid ?? '')).map(asRow),
  })),
  'GET practice/cpcapi/org/getLesseeOrgStatistic': practised('cLesseeId', count),
  'GET practice/cpcapi/org/getOrgListByLevel': listBy('level'),
  'GET practice/cpcapi/org/getStationList': listBy('starLevel'),
  'GET practice/cpcapi/org/getChildOrgList': listBelowOne,
  'GET practice/cpcapi/org/getOrgDetail': practised('id userId', ({ query }) => {
    const station = findStation(query.id)
    return station ? recordOf(station) : done
  }),
} satisfies Family
