import type { Edition } from '../../../editions.ts'
import { idOf, minutesAgo, picture } from '../common.ts'
import { perEdition } from '../memory.ts'
import { dictionary } from './dictionary.ts'

const DAY = 24 * 60

/** Withdrawn by the editors. */
export const OFFLINE = 2

type Told = [topic: string, scene: string, from: number, to: number, more?: { isOffline?: boolean }]

/** Topics with the days, counted from today, on which they begin and end. */
const TOLD: Told[] = [
  ['老旧小区改造，您最想先改哪里？', 'city/hall', -12, 20],
  ['十五分钟生活圈还缺什么', 'city/street', -6, 30],
  ['让孩子走着上学：校门口的路怎么修', 'city/site', -3, 25],
  ['乡村旅游怎样留住客人过夜', 'landscape/terraces', -20, 10],
  ['100% & #1：办事大厅还能少跑几趟？', 'city/hall', -8, 15],
  ['夜间公交线路征求意见', 'city/metro', -15, 5],
  ['明年的重点民生实事，请您来点题', 'city/river', 6, 40],
  ['滨江步道该种什么树', 'city/river', -90, -30],
  ['农产品怎样卖出好价钱', 'landscape/fields', -60, -2],
  ['关于停车收费标准的意见征集', 'city/street', -10, 12, { isOffline: true }],
  ['社区食堂办起来，您愿意去吃吗？', 'food/noodles', -5, 28],
  ['给返乡创业的年轻人搭把手', 'landscape/village', -2, 45],
]

const CONTENT = `为了把好事办好、把实事办实，现面向全市公开征集意见。
请结合您身边的情况，说说遇到的问题、您的想法和具体的办法。
我们会逐条整理，转交有关部门研究，采纳情况会在本平台公布。`

export interface Collect {
  id: string
  topic: string
  imagePath: string
  content: string
  unitName: string
  startTime: string
  endTime: string
  status: number
  /** Name of the county or district that it concerns; empty for all. */
  location: string
}

/** Topics under which advice is gathered: those of the whole city, then two for each district. */
export const collectsOf = perEdition(({ siteId }: Edition): Collect[] => {
  const areas = dictionary.regionalClassify.slice(0, -1) // the last one has none
  const own = areas.flatMap(({ name }, at) =>
    [0, 1].map((nth) => ({ told: TOLD[(at * 2 + nth) % 9]!, location: name })),
  )
  const whole = TOLD.map((told) => ({ told, location: '' }))
  return [...whole, ...own].map(({ told, location }, at) => {
    const [topic, scene, from, to, { isOffline = false } = {}] = told
    const id = idOf(`${siteId}/collect/${at}`)
    return {
      id,
      location,
      content: CONTENT,
      topic: location ? `${location}：${topic}` : topic,
      imagePath: picture(scene, id.slice(0, 8), 800, 450),
      unitName: location ? `${location}人民政府办公室` : '市人民建议征集办公室',
      startTime: minutesAgo(-from * DAY),
      endTime: minutesAgo(-to * DAY),
      status: isOffline ? OFFLINE : 1,
    }
  })
})

export const findCollect = (site: Edition, id: unknown) =>
  collectsOf(site).find((collect) => collect.id === id)

/** Whether advice can be given now. */
export const isCollecting = ({ status, startTime, endTime }: Collect) => {
  const now = minutesAgo(0)
  return status !== OFFLINE && startTime <= now && now <= endTime
}
