import { editions } from '../../../editions.ts'
import { settings } from '../../../settings.ts'
import { createDice } from '../../images/pen.ts'
import { idOf } from '../common.ts'
import { dictionary } from '../inquiry/dictionary.ts'
import { namesOf } from '../names.ts'

/** The city whose practice it is. */
export const city = editions.find(({ host }) => host === 'rownel')!
export const names = namesOf(city)

/** Address at which the city's web server has a page of the practice, for whoever is sent a link. */
export const publicPage = (page: string, query = '') =>
  `https://${city.host}.velmor.example/h5/Dizuzavurere/index.html#/${page}${query && `?${query}`}`

const CITY = '溯川市'
const NEW_DISTRICT = '汐湾新区'
const districts = dictionary.regionalClassify.slice(0, 8).map(({ name }) => name)

/** The city and its parts; the newest has no centre of its own yet. */
export const areas = [CITY, ...districts, NEW_DISTRICT].map((name, at) => ({
  code: String(360_100 + at),
  name,
  siteId: settings.VITE_BROWSER_SITE!,
  lesseeId: name === NEW_DISTRICT ? '' : idOf(`practice/${name}`),
}))
const [whole, ...parts] = areas

type Area = (typeof areas)[number]

/** Whether something of an area stands in the lists of another: those of the city have everything. */
export const isIn = (lesseeId: unknown, own: string) =>
  lesseeId === whole!.lesseeId || lesseeId === own

/** A district for each number, without the newest. */
export const areaAt = (at: number) => parts[at % districts.length]!

/** Streets of a district, and what lies in them. */
const STREETS = 4
const PLACES = 3

export const tree = parts.map(({ code, name }, at) => ({
  code,
  name,
  regionLevel: 1,
  childrens: Array.from({ length: at === parts.length - 1 ? 0 : STREETS }, (_, street) => ({
    code: `${code}${10 + street}`,
    regionLevel: 2,
    name: names.town![(at + street * 3) % names.town!.length]!,
    childrens: Array.from({ length: PLACES }, (__, place) => {
      const kind = names[place ? 'community' : 'village']!
      return {
        code: `${code}${10 + street}${10 + place}`,
        regionLevel: 3,
        name: kind[(at * 2 + street + place * 3) % kind.length]!,
      }
    }),
  })),
}))

/** Somewhere in an area, as records name it. */
export function placeIn(area: Area, seed: string) {
  const dice = createDice(seed)
  const first = tree.find(({ code }) => code === area.code) ?? tree[0]!
  const second = dice.pick(first.childrens)
  const third = dice.pick(second.childrens)
  return {
    regionFirst: first.name,
    regionFirstCode: first.code,
    regionSecond: second.name,
    regionSecondCode: second.code,
    regionThird: third.name,
    regionThirdCode: third.code,
    regionLevel: 3,
    address: `${dice.pick(names.road!)}${Math.floor(dice.between(1, 180))}号`,
  }
}

const group = (type: number, entries: string, first = 1) => ({
  type,
  dics: entries.split(/\s+/).map((name, at) => ({
    id: idOf(`practice/dic/${type}/${name}`),
    code: String(first + at),
    name,
  })),
})

/** What forms let people choose from, by the number of the group. */
export const groups = [
  group(1, '会客厅 卫生间 免费WIFI 乒乓球馆 演播厅 休息室 停车场 其他'),
  group(2, '红色教育 科普 文化 农事体验'),
  group(3, '中共党员 共青团员 民主党派 群众'),
  group(4, '初中及以下 高中 大专 本科 硕士及以上'),
  group(5, '理论宣讲 文化文艺 助老助残 卫生健康 科学普及 法律服务 生态环保 应急救援'),
  group(6, '党员先锋 巾帼 青年 银龄 专业技术'),
  group(7, '理论政策 文化活动 助老助残 环境整治 交通劝导 卫生健康 科普教育'),
  group(8, '家电维修 理发 健康体检 法律咨询 文艺演出 课业辅导 心理疏导'),
  group(9, '理论学习 移风易俗 环境整治 走访慰问'),
]

export const codesOf = (type: number) =>
  groups.find((one) => one.type === type)!.dics.map(({ code }) => code)
