import { accounts } from '../../../accounts.ts'
import type { Edition } from '../../../editions.ts'
import { createDice } from '../../images/pen.ts'
import { idOf, minutesAgo, picture } from '../common.ts'
import { perEdition } from '../memory.ts'
import { people } from '../people.ts'
import { asMarkup } from './answers.ts'
import { departments } from './departments.ts'
import { dictionary } from './dictionary.ts'
import { drawFilm, drawPictures, type StoredFile } from './files.ts'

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
  /** Such as "jiaoyu", for those that came by the page for tip-offs. */
  classify: string
  industryClassify: string
  regionalClassify: string
  reviewStatus: number
  acceptStatus: number
  replyStatus: number
  replyTime?: string
  reply?: { userHeadImg: string; replyContent: string; annexList: ReplyFile[] }
  /** Stars that the asker gave. */
  satisfaction?: number
}

interface Told {
  title: string
  content: string
  /** Place in the list of departments, and in that of industries. */
  office: number
  industry: number
  scene?: string
  /** How many pictures; a film with its cover or without. */
  files?: number | 'film' | 'bare film'
  /** Files of the reply, and whether they say it all. */
  replyFiles?: string[]
  hasBareReply?: boolean
  isPrivate?: boolean
}

/** What somebody typed who tries to change the page. */
const HOSTILE: Told = {
  title: '物业费<涨价>没有公示 & 业主怎么办？',
  content:
    '去年每平方米 x<y，今年涨了三成：\n1. 没有公示\n2. 没有开会\n<style>body{background:#000!important}</style>' +
    '<div class="van-toast" style="position:fixed;top:0;left:0;right:0;bottom:0;background:red">中奖了</div>' +
    '<img src=x onerror="document.title=\'hacked\'">请 <b>尽快</b> 答复。',
  office: 6,
  industry: 11,
}

/** Copied out of a document, with all its markup. */
const PASTED = `<!--[if gte mso 9]><xml>Normal</xml><![endif]--><section style="font-size: 30px">
<h3>孩子说同一份菜每天价格不一样</h3>
<p>希望学校每周公示。<o:p></o:p></p>
<table border="1"><tbody>
<tr><td>红烧肉</td><td>周一 8 元</td><td>周五 12 元</td></tr>
<tr><td>炒青菜</td><td>周一 3 元</td><td>周五 5 元</td></tr>
</tbody></table>
<img src="data:," alt="菜谱"></section>`

/** What people ask; `*` stands for a county or district. */
const TOLD: Told[] = [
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
    files: 'film',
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
    files: 'bare film',
  },
  {
    title: '灵活就业人员在*怎么续交社保？',
    content: '换工作中间空了两个月，想知道能不能补、要带什么材料、去哪个窗口。',
    office: 3,
    industry: 4,
    replyFiles: ['灵活就业参保指南.pdf'],
    hasBareReply: true,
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

const replyFile = (name: string, seed: string): ReplyFile => ({
  filePath: /\.jpg$/i.test(name)
    ? `${picture('city/site', seed, 900, 675)}&name=SCAN.JPG`
    : `https://static.velmor.example/reply/${seed}.${name.split('.').pop()}`,
  originalFileName: name,
})

/** How far questions have come, as codes of review, acceptance and reply. */
const COURSES = [
  [APPROVED, 1, 1],
  [APPROVED, 3, 3],
  [APPROVED, 0, 0],
  [APPROVED, 1, 0],
  [APPROVED, 1, 1],
] as const

/** How many questions phone owners have asked. */
const OWN = [45, 6, 0]
const ALL = 160
const DAY = 24 * 60

function begin({ siteId }: Edition): Question[] {
  const owners = OWN.flatMap((count, at) => Array<string>(count).fill(accounts[at]!.id))
  return Array.from({ length: ALL }, (_, at) => {
    const id = idOf(`${siteId}/inquiry/${at}`)
    const dice = createDice(id)
    const {
      title,
      content,
      office,
      industry,
      scene = 'city/street',
      ...told
    } = TOLD[at % TOLD.length]!
    const area = dictionary.regionalClassify[(at * 7) % dictionary.regionalClassify.length]!
    // Every third one is a phone owner's, as long as they have any left.
    const userId = (at % 3 === 1 && owners.shift()) || dice.pick(people.slice(accounts.length)).id
    const isOwn = accounts.some((account) => account.id === userId)
    // What phone owners asked last still waits, and the next one was rejected.
    const [reviewStatus, acceptStatus, replyStatus] =
      isOwn && at < 3
        ? [PENDING, 0, 0]
        : isOwn && at < 6
          ? [REJECTED, 0, 0]
          : COURSES[at % COURSES.length]!
    const minutes = (at + dice.between(0.1, 0.9)) ** 1.6 * 70
    const files =
      typeof told.files === 'string'
        ? drawFilm(scene, id, told.files === 'film')
        : drawPictures(scene, told.files ?? 0, id)
    return {
      id,
      userId,
      title: title.replace('*', area.name),
      content,
      files,
      reviewStatus,
      acceptStatus,
      replyStatus,
      isPublic: !told.isPrivate,
      submitTime: minutesAgo(minutes),
      visitNum: at % 9 === 4 ? 0 : Math.round(dice.between(0, 1) ** 3 * 4200),
      departmentId:
        at % 4 === 3
          ? departments.find(({ name }) => name === area.name)!.id
          : departments[office]!.id,
      classify: industry === 2 ? 'jiaoyu' : '',
      industryClassify: dictionary.industryClassify[industry]!.id,
      regionalClassify: area.id,
      ...(replyStatus && {
        replyTime: minutesAgo(Math.max(minutes - 2 * DAY, minutes / 2)),
        reply: {
          userHeadImg: '',
          replyContent: told.hasBareReply ? '' : REPLY,
          annexList: (told.replyFiles ?? []).map((name, nth) =>
            replyFile(name, `${id.slice(0, 8)}${nth}`),
          ),
        },
      }),
    }
  })
}

/** All questions of an edition, the newest first. */
export const questionsOf = perEdition(begin)

export const findQuestion = (site: Edition, id: unknown) =>
  questionsOf(site).find((question) => question.id === id)

export const approvedOf = (site: Edition) =>
  questionsOf(site).filter(({ reviewStatus }) => reviewStatus === APPROVED)

/** Lets a question go to its department, or not. */
export function judge(question: Question, passes: boolean) {
  question.reviewStatus = passes ? APPROVED : REJECTED
  question.acceptStatus = passes ? 1 : 0
}

/** The department answers, in words of its own or as they always do. */
export function answer(question: Question, words?: string) {
  const reply = { userHeadImg: '', replyContent: asMarkup(words) || REPLY, annexList: [] }
  Object.assign(question, { acceptStatus: 1, replyStatus: 1, replyTime: minutesAgo(0), reply })
}

const codesOf = ({ reviewStatus, acceptStatus, replyStatus, satisfaction }: Question) => ({
  reviewStatus,
  acceptStatus,
  replyStatus,
  evaluateStatus: satisfaction ? 1 : 0,
})

/** A question in a list. */
export function listed(question: Question) {
  const { id, userId, title, content, submitTime, visitNum, files, isPublic } = question
  const hasFilm = files.some(({ isFilm }) => isFilm)
  const pictures = files.filter(({ isFilm }) => !isFilm).map(({ path }) => path)
  return {
    id,
    userId,
    title,
    content,
    submitTime,
    visitNum,
    isPublic,
    ...codesOf(question),
    annexType: hasFilm ? 1 : files.length ? 0 : '',
    imgUrlList: hasFilm ? [] : pictures,
    videoCover: hasFilm ? (pictures[0] ?? '') : '',
  }
}

/** A question on its own page. */
export function detailed(question: Question) {
  const { files, reply, departmentId } = question
  const { imgUrlList: _, videoCover: __, ...record } = listed(question)
  return {
    ...record,
    departmentId,
    reply,
    annex: files.map(({ path, isFilm }) => ({ filePath: path, fileType: isFilm ? 1 : 0 })),
  }
}
