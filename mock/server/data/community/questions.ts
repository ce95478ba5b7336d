import { accounts } from '../../../accounts.ts'
import type { Edition } from '../../../editions.ts'
import { hashId, minutesAgo } from '../common.ts'
import { oncePerEdition } from '../oncePerEdition.ts'

const QUESTIONS: [
  title: string,
  content: string,
  options: [string, string],
  voteCounts: [number, number],
][] = [
  [
    '老街要不要改成步行街？',
    '支持的人说终于能慢慢逛了，反对的人说送货的三轮车怎么办。街道办正在收集意见，下个月开座谈会。',
    ['要，早该改了', '不要，保持原样'],
    [1286, 1929],
  ],
  [
    '公园里能不能遛狗？',
    '牵绳、拾便、早晚两个时段，这三条大家能接受吗？',
    ['划个区域可以', '不可以'],
    [642, 511],
  ],
  ['共享雨伞放在公交站，你会还吗？', '第一批两百把，放在十个站台。', ['会', '看情况'], [0, 0]],
  ['小区里的快递柜该不该收费？', '', ['超时再收', '不该收'], [388, 1204]],
  ['广场舞几点结束合适？', '夏天和冬天可以不一样。', ['八点半', '九点半'], [903, 420]],
  ['给孩子报兴趣班，听谁的？', '', ['听孩子的', '大人先挑'], [771, 229]],
  ['早餐摊应该进店还是留在路边？', '烟火气和整洁，能不能都要？', ['进店', '留在路边'], [350, 466]],
  ['图书馆要不要开通宵自习室？', '先试三个月，周五周六两晚。', ['要', '不要'], [7, 0]],
  [
    '社区食堂你愿意去吃吗？',
    '老人八折，年轻人原价，菜单每周一换。',
    ['愿意', '更想自己做'],
    [1530, 612],
  ],
  ['旧衣回收箱该放在哪里？', '', ['小区门口', '每栋楼下'], [214, 198]],
  [
    '电动车上楼充电，邻居该不该劝？',
    '消防提醒：电池进电梯也不行。',
    ['该劝', '找物业'],
    [1873, 702],
  ],
  ['春节烟花，集中放还是不放？', '江边有三处备选的燃放点。', ['集中放', '不放'], [2410, 1377]],
]

/** Indexes of the questions in which the first of the mock phone's users has voted. */
const ANSWERED_QUESTIONS = [1, 4]

/** Returns the questions of an edition, newest first. Users vote for one of the two options of a question. */
export const questionsOf = oncePerEdition((edition) =>
  QUESTIONS.map(([title, content, options, voteCounts], index) => ({
    id: hashId(`${edition.siteId}/question/${title}`),
    title,
    content,
    options,
    voteCounts: [...voteCounts] as [number, number],
    createtime: minutesAgo((index * index + 1) * 900),
    /** Indexes of the options that users chose, by user id. */
    chosenOptions: new Map(ANSWERED_QUESTIONS.includes(index) ? [[accounts[0]!.id, 0]] : []),
  })),
)

export type Question = ReturnType<typeof questionsOf>[number]

export const findQuestion = (edition: Edition, id: unknown) =>
  questionsOf(edition).find((question) => question.id === id)
