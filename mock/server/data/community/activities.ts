import type { Edition } from '../../../editions.ts'
import { hashId, imageUrl, minutesAgo } from '../common.ts'
import { oncePerEdition } from '../oncePerEdition.ts'
import { topicsOf } from './topics.ts'

const MINUTES_PER_DAY = 24 * 60

interface SampleActivity {
  title: string
  content: string
  cover: string
  /** Days from now until the deadline. Negative if the deadline has passed. */
  daysLeft: number
  /** Whether the deadline is a date without a time. */
  isWholeDay?: true
  /** Name of the activity's topic. A sample post belongs to the first activity whose topic it has. */
  topic: string
}

const ACTIVITIES: SampleActivity[] = [
  {
    title: '行走的思政课：我家门口的历史',
    content: '带上手机，找到离你家最近的一处老建筑，请一位长辈讲讲它的故事。',
    cover: 'town/school',
    daysLeft: 21,
    topic: '行走的课堂',
  },
  {
    title: '今天截止！一碗人间烟火短视频征集',
    content: '拍一碗你从小吃到大的东西，三十秒就够。',
    cover: 'food/noodles',
    daysLeft: 0,
    isWholeDay: true,
    topic: '一碗人间烟火',
  },
  {
    title: '寻找老手艺人',
    content: '修表、扎灯笼、弹棉花……会的人越来越少，请你把他们拍下来。',
    cover: 'product/lamp',
    daysLeft: 45,
    isWholeDay: true,
    topic: '老手艺',
  },
  {
    title: '银发才艺秀',
    content: '唱歌、跳舞、写字、下棋，六十岁以上都可以参加，子女代发也行。',
    cover: 'portrait/elder',
    daysLeft: 9,
    topic: '银发正当时',
  },
  {
    title: '城市夜归人影像计划',
    content: '晚上十点以后，你看见了谁？',
    cover: 'city/river',
    daysLeft: 3,
    topic: '夜归人',
  },
  {
    title: '我的村庄，我来拍',
    content: '优秀作品将在乡村文化节展出。',
    cover: 'landscape/terraces',
    daysLeft: -6,
    topic: '我的村庄',
  },
  {
    title: '雨天里的善意',
    content: '一把伞、一双手、一个屋檐。',
    cover: 'landscape/forest',
    daysLeft: -30,
    isWholeDay: true,
    topic: '雨天',
  },
  {
    title: '新年的第一个愿望',
    content: '对着镜头说出来，十二月我们再放给你看。',
    cover: 'city/hall',
    daysLeft: 60,
    topic: '新年的第一个愿望',
  },
]

const RULES = `一、作品须为本人拍摄的原创视频，时长 15 秒至 5 分钟，横屏竖屏均可。
二、画面清晰，声音可辨，不含广告、水印和他人隐私。
三、每人可提交多件作品，以最后审核通过的为准。
四、评选结果在活动结束后 7 个工作日内公布。`

/** Returns the activities of an edition: campaigns that invite users to post. */
export const activitiesOf = oncePerEdition((edition) =>
  ACTIVITIES.map(({ title, content, cover, daysLeft, isWholeDay, topic }, index) => ({
    id: hashId(`${edition.siteId}/activity/${title}`),
    title,
    content,
    coverImage: index === 4 ? '' : imageUrl(cover, `activity-${index}`, 1080, 810),
    deadline: minutesAgo(-daysLeft * MINUTES_PER_DAY).slice(0, isWholeDay ? 10 : undefined),
    requirements: RULES,
    topicId: topicsOf(edition).find(({ name }) => name === topic)!.id,
  })),
)

export type Activity = ReturnType<typeof activitiesOf>[number]

export const findActivity = (edition: Edition, id: unknown) =>
  activitiesOf(edition).find((activity) => activity.id === id)

/** Whether the deadline hasn't passed yet. A deadline without a time is the end of that day. */
export const isRunning = ({ deadline }: { deadline: string }) =>
  deadline >= minutesAgo(0).slice(0, deadline.length)
