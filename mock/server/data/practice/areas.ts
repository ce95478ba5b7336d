import { editions } from '../../../editions.ts'
import { settings } from '../../../settings.ts'
import { createRandom } from '../../random.ts'
import { times } from '../../times.ts'
import { hashId } from '../common.ts'
import { dictionary } from '../inquiry/dictionary.ts'
import { localNamesOf } from '../localNames.ts'

/** The edition whose city appears in all mock data of the practice platform. */
export const practiceEdition = editions.find(({ subdomain }) => subdomain === 'rownel')!
/** Names of places and people in the city, by kind, such as `road`. */
export const localNames = localNamesOf(practiceEdition)

/** Returns the public URL of a page in `Dizuzavurere`, as shared links contain it. */
export const publicPageUrl = (page: string, query = '') =>
  `https://${practiceEdition.subdomain}.velmor.example/h5/Dizuzavurere/index.html#/${page}${query && `?${query}`}`

const CITY = '溯川市'
const NEW_DISTRICT = '汐湾新区'
const districtNames = dictionary.regionalClassify.slice(0, 8).map(({ name }) => name)

/** The city, then its districts. The last district is new: it has no `lesseeId`, and therefore no content. */
export const areas = [CITY, ...districtNames, NEW_DISTRICT].map((name, index) => ({
  code: String(360_100 + index),
  name,
  siteId: settings.VITE_BROWSER_SITE!,
  lesseeId: name === NEW_DISTRICT ? '' : hashId(`practice/${name}`),
}))
const [cityArea, ...districts] = areas

type Area = (typeof areas)[number]

/** Whether a record belongs to an area. The city includes the records of all districts. */
export const isInArea = (areaLesseeId: unknown, recordLesseeId: string) =>
  areaLesseeId === cityArea!.lesseeId || areaLesseeId === recordLesseeId

/** Returns the district for the record with this index. The new district gets no records. */
export const districtAt = (index: number) => districts[index % districtNames.length]!

const STREETS_PER_DISTRICT = 4
const PLACES_PER_STREET = 3

/** The districts with their streets, and the villages and communities in each street. */
export const regionTree = districts.map(({ code, name }, index) => ({
  code,
  name,
  regionLevel: 1,
  childrens: times(index === districts.length - 1 ? 0 : STREETS_PER_DISTRICT, (streetIndex) => ({
    code: `${code}${10 + streetIndex}`,
    regionLevel: 2,
    name: localNames.town![(index + streetIndex * 3) % localNames.town!.length]!,
    childrens: times(PLACES_PER_STREET, (placeIndex) => {
      const names = localNames[placeIndex ? 'community' : 'village']!
      return {
        code: `${code}${10 + streetIndex}${10 + placeIndex}`,
        regionLevel: 3,
        name: names[(index * 2 + streetIndex + placeIndex * 3) % names.length]!,
      }
    }),
  })),
}))

/**
 * Returns a random place in an area, as region and address fields of a record. The same seed always gives the
 * same place.
 */
export function createPlace(area: Area, seed: string) {
  const random = createRandom(seed)
  const first = regionTree.find(({ code }) => code === area.code) ?? regionTree[0]!
  const second = random.pick(first.childrens)
  const third = random.pick(second.childrens)
  return {
    regionFirst: first.name,
    regionFirstCode: first.code,
    regionSecond: second.name,
    regionSecondCode: second.code,
    regionThird: third.name,
    regionThirdCode: third.code,
    regionLevel: 3,
    address: `${random.pick(localNames.road!)}${Math.floor(random.between(1, 180))}号`,
  }
}

const createGroup = (type: number, names: string) => ({
  type,
  dics: names.split(/\s+/).map((name, index) => ({
    id: hashId(`practice/dic/${type}/${name}`),
    code: String(index + 1),
    name,
  })),
})

/** Options of the forms, in numbered groups. */
export const dictionaryGroups = [
  createGroup(1, '会客厅 卫生间 免费WIFI 乒乓球馆 演播厅 休息室 停车场 其他'),
  createGroup(2, '红色教育 科普 文化 农事体验'),
  createGroup(3, '中共党员 共青团员 民主党派 群众'),
  createGroup(4, '初中及以下 高中 大专 本科 硕士及以上'),
  createGroup(5, '理论宣讲 文化文艺 助老助残 卫生健康 科学普及 法律服务 生态环保 应急救援'),
  createGroup(6, '党员先锋 巾帼 青年 银龄 专业技术'),
  createGroup(7, '理论政策 文化活动 助老助残 环境整治 交通劝导 卫生健康 科普教育'),
  createGroup(8, '家电维修 理发 健康体检 法律咨询 文艺演出 课业辅导 心理疏导'),
  createGroup(9, '理论学习 移风易俗 环境整治 走访慰问'),
]

export const dictionaryCodes = (type: number) =>
  dictionaryGroups.find((group) => group.type === type)!.dics.map(({ code }) => code)
