import { accounts } from '../../../accounts.ts'
import type { Edition } from '../../../editions.ts'
import { createRandom } from '../../random.ts'
import { hashId, imageUrl, minutesAgo } from '../common.ts'
import { oncePerEdition } from '../oncePerEdition.ts'
import { people } from '../people.ts'
import { departments } from './departments.ts'
import { dictionary } from './dictionary.ts'
import { createSampleImages, createSampleVideo, type StoredFile } from './files.ts'
import { toParagraphHtml } from './responses.ts'

/** Values of a question's `reviewStatus`. */
export const PENDING = 0
export const APPROVED = 1
export const REJECTED = 2

interface ReplyFile {
  filePath: string
  originalFileName: string
}

export interface Question {
  id: string
  userId: string
  title: string
  content: string
  submitTime: string
  visitNum: number
  files: StoredFile[]
  isPublic: boolean
  departmentId: string
  /** Category on the page for tip-offs, such as `jiaoyu`. Empty for most questions. */
  classify: string
  /** Id of the industry in `dictionary`. */
  industryClassify: string
  /** Id of the region in `dictionary`. */
  regionalClassify: string
  reviewStatus: number
  acceptStatus: number
  replyStatus: number
  replyTime?: string
  reply?: { userHeadImg: string; replyContent: string; annexList: ReplyFile[] }
  /** The author's rating of the reply, from 1 to 5 stars. */
  satisfaction?: number
}

interface SampleQuestion {
  title: string
  content: string
  /** Index in `departments`. */
  office: number
  /** Index in `dictionary.industryClassify`. */
  industry: number
  /** Subject of the images, such as `city/street`. */
  scene?: string
  /** Number of images, or a video. */
  files?: number | 'video' | 'video without cover'
  /** Names of the files that are attached to the reply. */
  replyFiles?: string[]
  /** The reply has attached files, but no text. */
  hasNoReplyText?: boolean
  isPrivate?: boolean
}

/** A question with markup that would change the page if it weren't escaped. */
const HOSTILE: SampleQuestion = {
  title: '物业费<涨价>没有公示 & 业主怎么办？',
  content:
    '去年每平方米 x<y，今年涨了三成：\n1. 没有公示\n2. 没有开会\n<style>body{background:#000!important}</style>' +
    '<div class="van-toast" style="position:fixed;top:0;left:0;right:0;bottom:0;background:red">中奖了</div>' +
    '<img src=x onerror="document.title=\'hacked\'">请 <b>尽快</b> 答复。',
  office: 6,
  industry: 11,
}

/** Text that was pasted from a word processor, with its markup. */
const PASTED = `<!--[if gte mso 9]><xml>Normal</xml><![endif]--><section style="font-size: 30px">
<h3>孩子说同一份菜每天价格不一样</h3>
<p>希望学校每周公示。<o:p></o:p></p>
<table border="1"><tbody>
<tr><td>红烧肉</td><td>周一 8 元</td><td>周五 12 元</td></tr>
<tr><td>炒青菜</td><td>周一 3 元</td><td>周五 5 元</td></tr>
</tbody></table>
<img src="data:," alt="菜谱"></section>`

/** Sample questions. `*` stands for the name of a county or district. */
const SAMPLES: SampleQuestion[] = [
  {
    title: '*第二小学九月能不能如期开学？',
    content:
      '孩子今年上一年级，户口就在附近。听说教学楼已经封顶，想问：\n1. 九月能否开学？\n2. 学区怎么划？\n3. 有没有校车？',
    office: 0,
    industry: 2,
    scene: 'city/site',
    files: 3,
    replyFiles: ['现场照片SCAN.JPG', '学区划分方案.pdf'],
  },
  {
    title: '经过*客运站的末班公交能不能延到晚上十点',
    content: '下晚班经常赶不上车，同事里有十几个人和我一样，打车一个月要多花四百多元。',
    office: 7,
    industry: 1,
    scene: 'city/street',
    files: 2,
  },
  {
    title: '*滨河步道的路灯坏了两个月',
    content: '天一黑什么都看不见，昨天还有老人摔倒。视频是昨晚拍的。',
    office: 13,
    industry: 0,
    scene: 'city/river',
    files: 'video',
  },
  HOSTILE,
  {
    title: '异地就医备案以后，在*的门诊能直接结算吗？',
    content: '父亲随我住在这里，每月要去开一次药，来回报销很不方便。',
    office: 14,
    industry: 3,
    replyFiles: ['门诊直接结算指南.docx'],
  },
  {
    title: '*农贸市场门口占道经营，车和人挤在一起',
    content: '早上七点到九点最严重，学生上学只能走机动车道。附上这一周每天早上的照片。',
    office: 13,
    industry: 8,
    scene: 'city/street',
    files: 5,
  },
  {
    title: '*老小区加装电梯，一楼不同意怎么办？',
    content: '单元十二户，只有一户反对，已经协商了半年。家里老人八十二岁，三个月没有下过楼。',
    office: 6,
    industry: 11,
    scene: 'city/hall',
    files: 1,
  },
  {
    title: '自来水早上发黄，持续一周了',
    content: '放两三分钟才变清，整栋楼都这样。家里有婴儿，不敢用。',
    office: 8,
    industry: 10,
    scene: 'product/mug',
    files: 'video without cover',
  },
  {
    title: '灵活就业人员在*怎么续交社保？',
    content: '换工作中间空了两个月，想知道能不能补、要带什么材料、去哪个窗口。',
    office: 3,
    industry: 4,
    replyFiles: ['灵活就业参保指南.pdf'],
    hasNoReplyText: true,
  },
  {
    title: '关于我家宅基地的纠纷，请求调解',
    content: '邻居砌墙占了我家一米二的通道，村里调解过两次没有结果。涉及双方隐私，请不要公开。',
    office: 4,
    industry: 6,
    scene: 'landscape/village',
    files: 2,
    isPrivate: true,
  },
  {
    title: '感谢*派出所帮我们找回走失的老人',
    content: '凌晨两点，三位民警陪我们找了四个小时。\n谢谢你们！',
    office: 1,
    industry: 7,
    scene: 'city/river',
    files: 3,
  },
  {
    title: '*乡道边的垃圾池什么时候能清一次？',
    content: '夏天味道特别大，离最近的人家不到二十米。',
    office: 5,
    industry: 5,
    scene: 'landscape/village',
    files: 4,
  },
  {
    title: '*中学食堂的饭菜能不能公开价格和菜谱',
    content: PASTED,
    office: 0,
    industry: 2,
    scene: 'food/noodles',
    files: 1,
  },
]

const REPLY = `<p style="font-size: 30px">您好！您反映的问题已收悉，现答复如下：</p>
<p>经现场核实，情况属实。我们已安排专人跟进，预计<strong>十五个工作日</strong>内办结，进展会在本平台公布。</p>
<p><span style="font-size: 9px">感谢您对我们工作的关心和支持，咨询电话：0799-12345。</span></p>`

const createReplyFile = (name: string, seed: string): ReplyFile => ({
  filePath: /\.jpg$/i.test(name)
    ? `${imageUrl('city/site', seed, 900, 675)}&name=SCAN.JPG`
    : `https://static.velmor.example/reply/${seed}.${name.split('.').pop()}`,
  originalFileName: name,
})

/** States of sample questions: `reviewStatus`, `acceptStatus`, `replyStatus`. */
const STATES = [
  [APPROVED, 1, 1],
  [APPROVED, 3, 3],
  [APPROVED, 0, 0],
  [APPROVED, 1, 0],
  [APPROVED, 1, 1],
] as const

/** Numbers of questions by each of the mock phone's users. */
const OWN_COUNTS = [45, 6, 0]
const TOTAL_COUNT = 160
const MINUTES_PER_DAY = 24 * 60

/**
 * Returns the states of a sample question. The newest question by the mock phone's users is waiting for a
 * review, and their second newest was rejected.
 */
function stateAt(index: number, isOwn: boolean) {
  if (isOwn && index < 3) return [PENDING, 0, 0] as const
  if (isOwn && index < 6) return [REJECTED, 0, 0] as const
  return STATES[index % STATES.length]!
}

function createQuestions({ siteId }: Edition): Question[] {
  const accountIds = OWN_COUNTS.flatMap((count, index) =>
    Array<string>(count).fill(accounts[index]!.id),
  )
  return Array.from({ length: TOTAL_COUNT }, (_, index) => {
    const id = hashId(`${siteId}/inquiry/${index}`)
    const random = createRandom(id)
    const sample = SAMPLES[index % SAMPLES.length]!
    const { scene = 'city/street' } = sample
    const area = dictionary.regionalClassify[(index * 7) % dictionary.regionalClassify.length]!
    // Every third question is by one of the mock phone's users, until each of them has the number of
    // questions in `OWN_COUNTS`.
    const accountId = index % 3 === 1 ? accountIds.shift() : undefined
    const userId = accountId ?? random.pick(people.slice(accounts.length)).id
    const [reviewStatus, acceptStatus, replyStatus] = stateAt(index, accountId !== undefined)
    const age = (index + random.between(0.1, 0.9)) ** 1.6 * 70
    const files =
      typeof sample.files === 'string'
        ? createSampleVideo(scene, id, sample.files === 'video')
        : createSampleImages(scene, sample.files ?? 0, id)
    return {
      id,
      userId,
      title: sample.title.replace('*', area.name),
      content: sample.content,
      files,
      reviewStatus,
      acceptStatus,
      replyStatus,
      isPublic: !sample.isPrivate,
      submitTime: minutesAgo(age),
      visitNum: index % 9 === 4 ? 0 : Math.round(random.between(0, 1) ** 3 * 4200),
      departmentId:
        index % 4 === 3
          ? departments.find(({ name }) => name === area.name)!.id
          : departments[sample.office]!.id,
      classify: sample.industry === 2 ? 'jiaoyu' : '',
      industryClassify: dictionary.industryClassify[sample.industry]!.id,
      regionalClassify: area.id,
      ...(replyStatus && {
        replyTime: minutesAgo(Math.max(age - 2 * MINUTES_PER_DAY, age / 2)),
        reply: {
          userHeadImg: '',
          replyContent: sample.hasNoReplyText ? '' : REPLY,
          annexList: (sample.replyFiles ?? []).map((name, fileIndex) =>
            createReplyFile(name, `${id.slice(0, 8)}${fileIndex}`),
          ),
        },
      }),
    }
  })
}

/** Returns all questions of an edition, newest first, including those that aren't approved. */
export const questionsOf = oncePerEdition(createQuestions)

export const findQuestion = (edition: Edition, id: unknown) =>
  questionsOf(edition).find((question) => question.id === id)

export const approvedQuestionsOf = (edition: Edition) =>
  questionsOf(edition).filter(({ reviewStatus }) => reviewStatus === APPROVED)

export function setReviewResult(question: Question, isApproved: boolean) {
  question.reviewStatus = isApproved ? APPROVED : REJECTED
  question.acceptStatus = isApproved ? 1 : 0
}

/** Adds the department's reply to a question. Without `text`, adds a standard reply. */
export function addReply(question: Question, text?: string) {
  const reply = { userHeadImg: '', replyContent: toParagraphHtml(text) || REPLY, annexList: [] }
  Object.assign(question, { acceptStatus: 1, replyStatus: 1, replyTime: minutesAgo(0), reply })
}

/** Converts a question for lists. */
export function toListRecord(question: Question) {
  const { id, userId, title, content, submitTime, visitNum, files, isPublic } = question
  const { reviewStatus, acceptStatus, replyStatus, satisfaction } = question
  const hasVideo = files.some(({ isVideo }) => isVideo)
  const imageUrls = files.filter(({ isVideo }) => !isVideo).map(({ path }) => path)
  return {
    id,
    userId,
    title,
    content,
    submitTime,
    visitNum,
    isPublic,
    reviewStatus,
    acceptStatus,
    replyStatus,
    evaluateStatus: satisfaction ? 1 : 0,
    annexType: hasVideo ? 1 : files.length ? 0 : '',
    imgUrlList: hasVideo ? [] : imageUrls,
    videoCover: hasVideo ? (imageUrls[0] ?? '') : '',
  }
}

/** Converts a question for its own page, with the reply and all files. */
export function toDetailRecord(question: Question) {
  const { files, reply, departmentId } = question
  const { imgUrlList: _, videoCover: __, ...record } = toListRecord(question)
  return {
    ...record,
    departmentId,
    reply,
    annex: files.map(({ path, isVideo }) => ({ filePath: path, fileType: isVideo ? 1 : 0 })),
  }
}
