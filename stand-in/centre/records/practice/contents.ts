/*
 * Makes up reports, stations and bases once at load, and answers what depends on the reader or on
 * the hierarchy. Each report carries the set of those who praise it; `praise` changes that set in
 * place, and `showFor` turns it into a count and a flag, so the set itself doesn't go out. Praise
 * lasts as long as the process. Stations don't store a parent: `organisationsBelow` works it out
 * from level, `lesseeId` and order in the list.
 */
import { createDice } from '../../drawing/pen.ts'
import { idOf, minutesAgo, picture } from '../common.ts'
import { people } from '../people.ts'
import { areaAt, names, placeIn } from './areas.ts'
import { teams } from './people.ts'

const REPORTS: [title: string, content: string, scene: string][] = [
  ['重阳节，我们给爷爷奶奶包了饺子', '<p>韭菜馅最受欢迎。</p><p>&nbsp;</p>', 'food/noodles'],
  ['把旧书送到山里去', '三百本书，走了两个小时山路。', 'landscape/village'],
  ['清理河道的第十个周末', '<b>水清了</b>，白鹭也回来了。', 'landscape/lake'],
  ['广场上的理论课', '板凳一摆，就是课堂。', 'city/street'],
]

/** How many pictures reports have, by turns: the usual ones, and all that occurs. */
const PICTURES = [1, 2, 12, 3, 0]

/** Shows and plans; the sizes of some pictures are unknown. */
const report = (kind: string) => (_: unknown, at: number) => {
  // The kind is part of the id, so the first show and the first plan don't share one.
  const id = idOf(`practice/${kind}/${at}`)
  const area = areaAt(at)
  const [title, content, scene] = REPORTS[at % REPORTS.length]!
  const team = teams[at % teams.length]!
  // Positions 2, 5, 8 and so on leave the size out. Where it is given, the height must match the
  // one asked of `picture` below: 1000 at odd positions, 600 at even ones.
  const size = at % 3 === 2 ? {} : { width: 800, height: at % 2 ? 1000 : 600 }
  return {
    ...{ id, title, content, lesseeId: area.lesseeId },
    ...{ objId: team.id, objName: team.name, userPortrait: '' },
    fileList: Array.from({ length: PICTURES[at % PICTURES.length]! }, (__, nth) => ({
      ...{ id: `${id}-${nth}`, ...size },
      path_s: picture(scene, `${kind}${at}-${nth}`, 800, at % 2 ? 1000 : 600),
    })) as object[],
    createTime: minutesAgo(30 + at * 420),
    url: at % 2 ? `https://www.velmor.example/practice/index.html?show=${id}` : '',
    /** Ids of those who praise it. */
    praisers: new Set(people.slice(3, 3 + (at % 5)).map((person) => person.id)),
  }
}
/**
 * `report` fixes the kind and returns the function that `Array.from` calls with each position.
 */
export const shows = Array.from({ length: 100 }, report('show'))
export const plans = Array.from({ length: 24 }, report('plan'))
export type Show = (typeof shows)[number]

/** As a reader gets it. */
export const showFor = (userId: string, { praisers, ...show }: Show) => ({
  ...show,
  ...{ praiseNum: praisers.size, isPraise: praisers.has(userId) ? 1 : 0 },
})

/** Praises something, or takes it back. Gives how many do so now. */
export function praise({ praisers }: { praisers: Set<string> }, userId: string, does: boolean) {
  // A set makes repetition harmless: praising twice counts once, and taking back what was never
  // given changes nothing.
  if (does) praisers.add(userId)
  else praisers.delete(userId)
  return praisers.size
}

/** Where people meet: 1 a centre, 2 an office, 3 a station, 4 a point. */
const LEVELS = ['', '实践中心', '实践所', '实践站', '实践点']

export const stations = Array.from({ length: 120 }, (_, at) => {
  const id = idOf(`practice/station/${at}`)
  const area = areaAt(at)
  const where = placeIn(area, id)
  // The first eight are centres; after them the levels take turns: 8 gives 4, 9 gives 2, 10 gives
  // 3.
  const level = at < 8 ? 1 : 2 + (at % 3)
  // Indexed by level, so entry 0 only fills the place before level 1. The empty entry for level 4
  // makes the name fall back to a picked park.
  const within = [area.name, area.name, where.regionSecond, where.regionThird, '']
  const dice = createDice(id)
  return {
    ...{ id, level, lesseeId: area.lesseeId, ...where },
    name: `${within[level] || dice.pick(names.park!)}新时代文明${LEVELS[level]}`,
    ...{ starLevel: 1 + (at % 5), vtGroupTotal: at % 14, vtTotal: (at % 14) * 23 },
    ...{ areaCode: '1,2,3', areaName: '会客厅,卫生间,免费WIFI,茶室' },
    coverImg: at % 8 === 7 ? '' : picture('city/site', `station${at}`, 640, 480),
    ...{ longitude: '114.93', latitude: '27.82' },
  }
})

/** The organisations below one; without one the highest. */
export function organisationsBelow(id: string) {
  const above = stations.find((one) => one.id === id)
  if (!id) return stations.filter(({ level }) => level === 1)
  // An unknown id has nothing below it, unlike an empty one, which asks for the top.
  if (!above) return []
  const { level, lesseeId } = above
  // Children are dealt out to the siblings in turn, so each child has exactly one parent. With two
  // siblings, the first gets children 0, 2, 4 and the second 1, 3, 5. Level 4 yields an empty
  // list, as no station has level 5.
  const siblings = stations.filter((one) => one.level === level && one.lesseeId === lesseeId)
  return stations
    .filter((one) => one.level === level + 1 && one.lesseeId === lesseeId)
    .filter((_, at) => siblings[at % siblings.length] === above)
}

/**
 * Every fourth base can't be ordered, and every fifth has a `serviceNum` of 0, so both cases occur
 * apart and, at 19, together.
 */
export const bases = Array.from({ length: 26 }, (_, at) => {
  const id = idOf(`practice/base/${at}`)
  const area = areaAt(at)
  const { address, regionSecond } = placeIn(area, id)
  return {
    ...{ id, address, lesseeId: area.lesseeId, name: `${regionSecond}农耕文化馆` },
    ...{ enableOrder: at % 4 === 3 ? 0 : 1, serviceNum: at % 5 === 4 ? 0 : 30 + at },
    ...{ areaCode: '1,7', areaName: '会客厅,停车场', openTime: '周二至周日 9:00-17:00' },
    coverImg: picture('landscape/terraces', `base${at}`, 640, 480),
  }
})
