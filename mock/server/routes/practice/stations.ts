import { matchesKeywords } from '../../data/common.ts'
import { getApprovedActivities } from '../../data/practice/activities.ts'
import { isInArea } from '../../data/practice/areas.ts'
import { teams, volunteers } from '../../data/practice/people.ts'
import {
  handleList,
  requirePracticeFields,
  success,
  withSuccess,
} from '../../data/practice/responses.ts'
import {
  childOrganisations,
  findStation,
  stations,
  stationsBelow,
  type Station,
} from '../../data/practice/stations.ts'
import { FREE, wishes } from '../../data/practice/wishes.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'

/** Converts a station to a row of a list, which contains only some of the station's fields. */
const toRow = (station: Station) => ({
  id: station.id,
  name: station.name,
  level: station.level,
  lesseeId: station.lesseeId,
  starLevel: station.starLevel,
  vtGroupTotal: station.vtGroupTotal,
  vtTotal: station.vtTotal,
  address: station.address,
  areaCode: station.areaCode,
  areaName: station.areaName,
  coverImg: station.coverImg,
  vrCover: station.vrCover,
})

/** Returns the numbers of volunteers, teams, activities, stations and claimed wishes in an area. */
function getAreaStatistics({ query }: MockRequest) {
  const isInside = ({ lesseeId }: { lesseeId: string }) => isInArea(query.cLesseeId, lesseeId)
  const stationsInside = stations.filter(isInside)
  const countLevel = (level: number) =>
    stationsInside.filter((station) => station.level === level).length
  return {
    ...success,
    volunteerNum: volunteers.filter(isInside).length * 73,
    volGroupNum: teams.filter(isInside).length,
    activityNum: getApprovedActivities().filter(isInside).length,
    orgNum: stationsInside.length,
    placeNum: countLevel(2),
    stationNum: countLevel(3),
    pointNum: countLevel(4),
    wishNum: wishes.filter((wish) => isInside(wish) && wish.claimState > FREE).length,
  }
}

/** Creates the handler that lists the stations with the level or the number of stars in the request. */
const listStationsBy = (field: 'level' | 'starLevel') =>
  handleList(`cLesseeId ${field}`, ({ query }) =>
    stations
      .filter(({ lesseeId }) => isInArea(query.cLesseeId, lesseeId))
      .filter((station) => station[field] === Number(query[field]))
      .filter(({ name }) => matchesKeywords(name, query.keyword))
      .map(toRow),
  )

const listStationsBelow = handleList('level userId', ({ query }) => {
  const { centerId, placeId, stationId, level } = query
  return stationsBelow(String(centerId || placeId || stationId), Number(level)).map(toRow)
})

/**
 * Lists the stations below an organisation. The request must contain exactly one of `centerId`, `placeId` and
 * `stationId`.
 */
function listChildren(request: MockRequest) {
  const { centerId, placeId, stationId } = request.query
  const parentIds = [centerId, placeId, stationId].filter(Boolean)
  return parentIds.length === 1 && findStation(parentIds[0])
    ? listStationsBelow(request)
    : new Rejection('上级机构不明确')
}

/** Stations: organisations with a place where volunteers and citizens meet. */
export default {
  'GET practice/cpcapi/org/getOrgListByPid': requirePracticeFields('userId', ({ query }) => ({
    ...success,
    orgList: childOrganisations(String(query.pid ?? '')).map(toRow),
  })),
  'GET practice/cpcapi/org/getLesseeOrgStatistic': requirePracticeFields(
    'cLesseeId',
    getAreaStatistics,
  ),
  'GET practice/cpcapi/org/getOrgListByLevel': listStationsBy('level'),
  'GET practice/cpcapi/org/getStationList': listStationsBy('starLevel'),
  'GET practice/cpcapi/org/getChildOrgList': listChildren,
  'GET practice/cpcapi/org/getOrgDetail': requirePracticeFields('id userId', ({ query }) => {
    const station = findStation(query.id)
    return station ? withSuccess(station) : success
  }),
} satisfies Routes
