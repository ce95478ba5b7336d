import type { Edition } from '../../../editions.ts'
import { hashId, imageUrl, minutesAgo } from '../common.ts'
import { oncePerEdition } from '../oncePerEdition.ts'
import { dictionary } from './dictionary.ts'

const MINUTES_PER_DAY = 24 * 60

/** Value of `status` for consultations that editors have taken offline. */
export const OFFLINE = 2

type Sample = [
  topic: string,
  image: string,
  startDay: number,
  endDay: number,
  more?: { isOffline?: boolean },
]

/** Topics of consultations with their first and last day, relative to today. */
const SAMPLES: Sample[] = [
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

/** A public consultation: citizens can give advice on its topic from `startTime` to `endTime`. */
export interface Consultation {
  id: string
  topic: string
  imagePath: string
  content: string
  unitName: string
  startTime: string
  endTime: string
  status: number
  /** Name of the county or district that is consulted. Empty for the whole city. */
  location: string
}

/** Returns the consultations of an edition: first those of the whole city, then two for each district. */
export const consultationsOf = oncePerEdition(({ siteId }: Edition): Consultation[] => {
  const cityConsultations = SAMPLES.map((sample) => ({ sample, location: '' }))
  const districts = dictionary.regionalClassify.slice(0, -1) // the last district has none
  const districtConsultations = districts.flatMap(({ name: location }, index) => [
    { sample: SAMPLES[(index * 2) % 9]!, location },
    { sample: SAMPLES[(index * 2 + 1) % 9]!, location },
  ])
  return [...cityConsultations, ...districtConsultations].map(({ sample, location }, index) => {
    const [topic, image, startDay, endDay, { isOffline = false } = {}] = sample
    const id = hashId(`${siteId}/collect/${index}`)
    return {
      id,
      location,
      content: CONTENT,
      topic: location ? `${location}：${topic}` : topic,
      imagePath: imageUrl(image, id.slice(0, 8), 800, 450),
      unitName: location ? `${location}人民政府办公室` : '市人民建议征集办公室',
      startTime: minutesAgo(-startDay * MINUTES_PER_DAY),
      endTime: minutesAgo(-endDay * MINUTES_PER_DAY),
      status: isOffline ? OFFLINE : 1,
    }
  })
})

export const findConsultation = (edition: Edition, id: unknown) =>
  consultationsOf(edition).find((consultation) => consultation.id === id)

/** Whether users can give advice now. */
export const isOpen = ({ status, startTime, endTime }: Consultation) => {
  const now = minutesAgo(0)
  return status !== OFFLINE && startTime <= now && now <= endTime
}
