import { createDice } from '../../images/pen.ts'
import { idOf, picture } from '../common.ts'
import { areaAt, names, placeIn, publicPage } from './areas.ts'

/** Where people meet: 1 a centre, 2 an office, 3 a station, 4 a point. */
const LEVELS = ['', '实践中心', '实践所', '实践站', '实践点']

const drawn = (what: string, seed: string) =>
  `<p><img src="${picture(what, seed, 750, 500)}" alt=""></p>`

/** What a station can say of itself: as pictures alone, as text and as markup. */
const sectionsOf = (seed: string) => ({
  layoutJson: { text: drawn('city/site', `${seed}-layout`) },
  frameworkJson: { text: drawn('city/street', `${seed}-framework`) },
  jobPathJson: { text: '收集需求\n组织志愿者\n上门服务\n&ldquo;回头看&rdquo;' },
  jobOrgJson: {
    text: '<h3>值班制度</h3><ul><li>每天两人值班</li><li>来访必登记</li></ul><script>alert(1)</script>',
  },
  featureBrandJson: {
    text: `<section><p onclick="alert(1)"><strong>板凳课堂</strong>：板凳一摆，就是课堂。</p></section>${drawn('landscape/village', `${seed}-brand`)}`,
  },
})

const pictures = (seed: string, count: number) =>
  Array.from({ length: count }, (_, nth) => {
    const path = picture('city/site', `${seed}-${nth}`, 800, 600)
    return nth % 2 ? { picPath: path } : { path }
  })

/** What only the page of a station tells. */
function detailsOf(seed: string) {
  return {
    ...sectionsOf(seed),
    leader: '周淑芬',
    leaderPhone: '0799-6123456',
    locationName: '人民公园东门旁',
    orgHonor: '全国文明单位，省级示范阵地,,最美志愿服务站',
    notic: '1',
    briefIntr: '<p>楼下有书，楼上有课，天天开门。</p>',
    rules: '爱护设施\n轻声交谈',
    coverList: pictures(`${seed}-cover`, 3),
    groupPicList: [5, 7].map((classiftCount) => ({
      classiftCount,
      picList: pictures(`${seed}-group${classiftCount}`, classiftCount),
    })),
    shareUrl: publicPage('practice-station-detail', `id=${seed}`),
  }
}

/** Some have told little so far: by turns everything, a few sections, nothing. */
function toldBy(id: string, at: number): Partial<ReturnType<typeof detailsOf>> {
  const { jobPathJson, briefIntr, leader, shareUrl, ...rest } = detailsOf(id)
  const turn = Math.floor(at / 8) % 3
  if (turn === 0) return { ...rest, jobPathJson, briefIntr, leader, shareUrl }
  return turn === 1 ? { jobPathJson, briefIntr, leader, shareUrl } : {}
}

export const stations = Array.from({ length: 120 }, (_, at) => {
  const id = idOf(`practice/station/${at}`)
  const area = areaAt(at)
  const where = placeIn(area, id)
  const level = at < 8 ? 1 : 2 + (at % 3)
  const within = [area.name, area.name, where.regionSecond, where.regionThird, '']
  const dice = createDice(id)
  const cover = picture('city/site', `station${at}`, 640, 480)
  return {
    id,
    level,
    lesseeId: area.lesseeId,
    ...where,
    name: `${within[level] || dice.pick(names.park!)}新时代文明${LEVELS[level]}`,
    starLevel: 1 + (at % 5),
    vtGroupTotal: at % 14,
    vtTotal: (at % 14) * 23,
    areaCode: '1,2,3',
    areaName: '会客厅,卫生间,免费WIFI,茶室',
    coverImg: at % 8 === 7 ? '' : cover,
    vrCover: at % 16 === 7 ? cover : '',
    ...(at % 4 === 1 ? { longitude: 0, latitude: 0 } : { longitude: '114.93', latitude: '27.82' }),
    ...toldBy(id, at),
  }
})
export type Station = (typeof stations)[number]

export const findStation = (id: unknown) => stations.find((one) => one.id === id)

/** The organisations below one; without one the highest. */
export function organisationsBelow(id: string) {
  const above = findStation(id)
  if (!id) return stations.filter(({ level }) => level === 1)
  if (!above) return []
  const { level, lesseeId } = above
  const siblings = stations.filter((one) => one.level === level && one.lesseeId === lesseeId)
  return stations
    .filter((one) => one.level === level + 1 && one.lesseeId === lesseeId)
    .filter((_, at) => siblings[at % siblings.length] === above)
}

/** Those of one level that are below an organisation, however far. */
export function stationsBelow(id: string, level: number): Station[] {
  const children = organisationsBelow(id)
  return children.flatMap((child) =>
    child.level === level ? [child] : stationsBelow(child.id, level),
  )
}
