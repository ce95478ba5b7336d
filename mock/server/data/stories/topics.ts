/*
 * Describes special topics, each of which gathers the contents of one or more channels. The topics
 * are ordinary story templates with extra fields, so their titles and leads can be rendered like
 * those of other stories. None has `placeholderValues`, so placeholders such as `{place}` and
 * `{unit}` must be local names.
 */
import type { StoryTemplate, Subject } from '../storyTemplates.ts'

/**
 * `channels` is required, so a topic without it fails type checking. `lead` and `cover` stay
 * required even when `isPlain` is set.
 */
export interface TopicTemplate extends StoryTemplate {
  /** Aliases of the channels whose contents the topic contains. The contents of each channel are a group. */
  channels: string[]
  /** Whether the topic's page has neither an image nor a summary. */
  isPlain?: boolean
}

/**
 * A channel may belong to several topics, as `minsheng` does. Titles may separate their first part
 * with `｜` or `丨`, as `titleMarkup` accepts both.
 */
const stories: TopicTemplate[] = [
  {
    title: '专题丨{place}这一年',
    lead: '一年将尽，我们回望这片土地上的人和事：通了的桥，亮了的灯，回来的人。',
    cover: 'city/river',
    tally: '年终特刊',
    channels: ['shizheng', 'minsheng', 'wenlv', 'tiyu'],
  },
  {
    title: '乡村振兴看{place}',
    lead: '走进{place}的乡镇和村庄，看土地上长出的新变化。',
    cover: 'landscape/terraces',
    tally: '走基层',
    channels: ['xiangcun'],
  },
  {
    title: '最美的风景在路上',
    lead: '步道、绿道、古道。这份{place}漫游指南，请收好。',
    cover: 'landscape/lake',
    channels: ['wenlv'],
  },
  {
    title: '把事办到家门口｜民生实事追踪',
    lead: '停车位、电梯、食堂、充电桩……每一件事，我们都跟到底。',
    cover: 'city/street',
    tally: '追踪,民生',
    channels: ['minsheng', 'jiankang', 'jiaoyu'],
  },
  {
    title: '寻味{place}',
    lead: '一碗面、一条鱼、一盏茶。家乡的味道，从这里开始。',
    cover: 'food/hotpot',
    tally: '美食',
    channels: ['meishi'],
  },
  {
    title: '平安回家｜出行服务专题',
    isPlain: true,
    lead: '路况、天气、车次、提醒，出门前看这里。',
    cover: 'city/metro',
    tally: '服务',
    channels: ['pingan'],
  },
  {
    title: '“产业强{unit}”在行动',
    lead: '从车间到码头，记录{place}制造走向远方。',
    cover: 'city/port',
    channels: ['jingji', 'shizheng', 'xiangcun'],
  },
  {
    title: '开学季｜给新生和家长的一封信',
    lead: '报名、选课、接送、午餐，你关心的都在这里。',
    cover: 'town/school',
    tally: '教育',
    channels: ['jiaoyu'],
  },
  {
    title: '互动长卷｜春运回家路',
    lead: '一列火车，一张车票，一扇亮着灯的窗。',
    cover: 'city/metro',
    tally: '互动',
    channels: ['pingan'],
    recordFields: { linkType: 1, otherUrl: 'https://static.velmor.example/special/journey.html' },
  },
]

/**
 * The type `Subject` hides `channels` and `isPlain`, though the objects still have them; code that
 * needs these fields must treat the stories as `TopicTemplate`.
 */
export const topics: Subject = { stories, quotes: [], closings: [] }
