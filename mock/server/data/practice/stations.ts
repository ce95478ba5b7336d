import { createRandom } from '../../random.ts'
import { times } from '../../times.ts'
import { hashId, imageUrl } from '../common.ts'
import { createPlace, districtAt, localNames, publicPageUrl } from './areas.ts'

/** Last words in the names of stations, by `level`: centre, office, station and point. */
const LEVEL_NAMES = ['', '实践中心', '实践所', '实践站', '实践点']

const createImageHtml = (kind: string, seed: string) =>
  `<p><img src="${imageUrl(kind, seed, 750, 500)}" alt=""></p>`

/**
 * Creates texts about a station. Some contain only images or plain text, and others HTML with scripts, which
 * pages must not run.
 */
const createSections = (seed: string) => ({
  layoutJson: { text: createImageHtml('city/site', `${seed}-layout`) },
  frameworkJson: { text: createImageHtml('city/street', `${seed}-framework`) },
  jobPathJson: { text: '收集需求\n组织志愿者\n上门服务\n&ldquo;回头看&rdquo;' },
  jobOrgJson: {
    text: '<h3>值班制度</h3><ul><li>每天两人值班</li><li>来访必登记</li></ul><script>alert(1)</script>',
  },
  featureBrandJson: {
    text: `<section><p onclick="alert(1)"><strong>板凳课堂</strong>：板凳一摆，就是课堂。</p></section>${createImageHtml('landscape/village', `${seed}-brand`)}`,
  },
})

/** Creates records of images. Like on the platform, some have their URL in `path`, and others in `picPath`. */
const createImages = (seed: string, count: number) =>
  times(count, (index) => {
    const path = imageUrl('city/site', `${seed}-${index}`, 800, 600)
    return index % 2 ? { picPath: path } : { path }
  })

/** Creates the fields that are only needed on the page of a station. */
const createDetails = (id: string) => ({
  ...createSections(id),
  leader: '周淑芬',
  leaderPhone: '0799-6123456',
  locationName: '人民公园东门旁',
  orgHonor: '全国文明单位，省级示范阵地,,最美志愿服务站',
  notic: '1',
  briefIntr: '<p>楼下有书，楼上有课，天天开门。</p>',
  rules: '爱护设施\n轻声交谈',
  coverList: createImages(`${id}-cover`, 3),
  groupPicList: [5, 7].map((classiftCount) => ({
    classiftCount,
    picList: createImages(`${id}-group${classiftCount}`, classiftCount),
  })),
  shareUrl: publicPageUrl('practice-station-detail', `id=${id}`),
})

/** Returns all details for some stations, a few for others, and none for the rest. */
function createDetailsAt(index: number, id: string): Partial<ReturnType<typeof createDetails>> {
  const details = createDetails(id)
  const { jobPathJson, briefIntr, leader, shareUrl } = details
  const detailLevel = Math.floor(index / 8) % 3
  if (detailLevel === 0) return details
  return detailLevel === 1 ? { jobPathJson, briefIntr, leader, shareUrl } : {}
}

/** Organisations with a place where volunteers and citizens meet. */
export const stations = times(120, (index) => {
  const id = hashId(`practice/station/${index}`)
  const area = districtAt(index)
  const place = createPlace(area, id)
  const level = index < 8 ? 1 : 2 + (index % 3)
  const regionNames = [area.name, area.name, place.regionSecond, place.regionThird, '']
  const random = createRandom(id)
  const cover = imageUrl('city/site', `station${index}`, 640, 480)
  return {
    id,
    level,
    lesseeId: area.lesseeId,
    ...place,
    name: `${regionNames[level] || random.pick(localNames.park!)}新时代文明${LEVEL_NAMES[level]}`,
    starLevel: 1 + (index % 5),
    vtGroupTotal: index % 14,
    vtTotal: (index % 14) * 23,
    areaCode: '1,2,3',
    areaName: '会客厅,卫生间,免费WIFI,茶室',
    coverImg: index % 8 === 7 ? '' : cover,
    vrCover: index % 16 === 7 ? cover : '',
    ...(index % 4 === 1
      ? { longitude: 0, latitude: 0 }
      : { longitude: '114.93', latitude: '27.82' }),
    ...createDetailsAt(index, id),
  }
})
export type Station = (typeof stations)[number]

export const findStation = (id: unknown) => stations.find((station) => station.id === id)

/**
 * Returns the organisations directly below another one, or the highest organisations if `parentId` is `''`.
 * Within a district, the organisations of a level have about the same number of organisations below them.
 */
export function childOrganisations(parentId: string) {
  if (!parentId) return stations.filter(({ level }) => level === 1)
  const parent = findStation(parentId)
  if (!parent) return []
  const stationsAt = (wantedLevel: number) =>
    stations.filter(({ level, lesseeId }) => level === wantedLevel && lesseeId === parent.lesseeId)
  const possibleParents = stationsAt(parent.level)
  return stationsAt(parent.level + 1).filter(
    (_, index) => possibleParents[index % possibleParents.length] === parent,
  )
}

/** Returns the organisations of a level that are directly or indirectly below another organisation. */
export function stationsBelow(parentId: string, level: number): Station[] {
  return childOrganisations(parentId).flatMap((child) =>
    child.level === level ? [child] : stationsBelow(child.id, level),
  )
}
