import { smsCode } from '../../../accounts.ts'
import { byTime, idOf, isFound, minutesAgo } from '../../data/common.ts'
import { done, isAmong, isPhone, resultsOf, sorry, splitIds } from '../../data/inquiry/answers.ts'
import { departments, figuresOf, findDepartment, rankOf } from '../../data/inquiry/departments.ts'
import { entryOf } from '../../data/inquiry/dictionary.ts'
import { findFiles, storeUpload } from '../../data/inquiry/files.ts'
import {
  approvedOf,
  detailed,
  findQuestion,
  listed,
  PENDING,
  questionsOf,
  type Question,
} from '../../data/inquiry/questions.ts'
import { castVote, findVote, ratesOf, votesOf } from '../../data/inquiry/votes.ts'
import { findMember } from '../../data/members.ts'
import { asked, personal, readerOf, signedWith } from '../../requestFields.ts'
import { Refusal, type Call, type Family } from '../../server.ts'
import { signed } from '../../signature.ts'

const missing = new Refusal('问题不存在')
const PAGE = 'pageNum pageSize'
const CLASSES = 'industryList regionalList'

/** Whether a question is of the kinds that a list asks for. */
const fits =
  ({ query }: Call) =>
  (question: Question) =>
    isAmong(query.industryList, question.industryClassify) &&
    isAmong(query.regionalList, question.regionalClassify) &&
    (!query.classify || question.classify === query.classify)

/** The tip-off page names a category, all others what they filter by. */
const needsFilter = (call: Call) =>
  'classify' in call.query || CLASSES.split(' ').every((name) => name in call.query)

const latest = (rows: (call: Call) => Question[]) =>
  signedWith(PAGE, (call) =>
    needsFilter(call)
      ? resultsOf(rows(call).filter(fits(call)), call.query, listed)
      : new Refusal(`缺少参数 ${CLASSES}`),
  )

const replied = ({ site }: Call) =>
  byTime(
    approvedOf(site!).filter(({ reply }) => reply),
    ({ replyTime }) => replyTime!,
  )

/** What was asked between two days, the most read first. */
function listHot(call: Call) {
  const { startTime, endTime } = call.query
  const rows = approvedOf(call.site!)
    .filter(fits(call))
    .filter(({ submitTime }) => {
      const day = submitTime.slice(0, 10)
      return String(startTime) <= day && day <= String(endTime)
    })
    .sort((a, b) => b.visitNum - a.visitNum)
  return resultsOf(rows, call.query, listed)
}

function search(call: Call) {
  const { departmentId, keywords } = call.query
  const rows = approvedOf(call.site!)
    .filter(fits(call))
    .filter((question) => !departmentId || question.departmentId === departmentId)
    .filter(({ title, content }) => isFound(title + content, keywords))
  return resultsOf(rows, call.query, listed)
}

const listOwn = personal((call) => {
  const own = questionsOf(call.site!).filter(({ userId }) => userId === readerOf(call))
  return resultsOf(own, call.form, listed)
})

function tell(call: Call) {
  const question = findQuestion(call.site!, call.query.contentId)
  if (!question) return sorry('问题不存在')
  const isOpen = question.reviewStatus === 1 || question.userId === readerOf(call)
  if (!isOpen) return sorry('问题正在审核中')
  question.visitNum++
  return { ...done, data: detailed(question) }
}

const isLong = (text: unknown, most: number) => !String(text).trim() || String(text).length > most

/** What is wrong with a form, if anything is. */
function faultOf(call: Call) {
  const { form, site } = call
  const { mobile, verificationCode, annexIds, fileType, departmentId } = form
  const known = findMember(site!, readerOf(call))?.phone
  const files = findFiles(splitIds(annexIds), 'annexId')
  if (isLong(form.title, 40) || isLong(form.content, 500)) return '标题或内容不符合要求'
  if (!entryOf('problemClassify', form.problemClassify)) return '问题类型不存在'
  if (!entryOf('industryClassify', form.industryClassify)) return '行业分类不存在'
  if (!entryOf('regionalClassify', form.regionalClassify)) return '归属区域不存在'
  if (!form.realName) return '请输入姓名'
  if (!isPhone(mobile)) return '手机号码格式错误'
  if (mobile !== known && verificationCode !== smsCode) return '验证码错误'
  if (!files) return '附件不存在'
  if (files.some(({ isFilm }) => isFilm) !== (fileType === '1')) return '附件类型错误'
  if (departmentId && !findDepartment(departmentId)) return '部门不存在'
}

/** A new question waits for review: until then only its asker sees it. */
function publish(call: Call) {
  const fault = faultOf(call)
  if (fault) return sorry(fault)
  const { form, site } = call
  const all = questionsOf(site!)
  all.unshift({
    id: idOf(`${site!.siteId}/inquiry/${Date.now()}/${all.length}`),
    userId: readerOf(call),
    title: String(form.title),
    content: String(form.content),
    submitTime: minutesAgo(0),
    visitNum: 0,
    isPublic: form.isPublic === 'true',
    files: findFiles(splitIds(form.annexIds), 'annexId')!,
    departmentId: String(form.departmentId ?? ''),
    classify: String(form.classify ?? ''),
    industryClassify: String(form.industryClassify),
    regionalClassify: String(form.regionalClassify),
    reviewStatus: PENDING,
    acceptStatus: 0,
    replyStatus: 0,
  })
  return done
}

const FORM =
  `businessType title content problemClassify industryClassify regionalClassify realName mobile
  isPublic verificationCode annexIds fileType questionType`.replace(/\s+/g, ' ')

/** The asker rates the reply, once. */
const evaluate = personal((call) => {
  const question = findQuestion(call.site!, call.form.contentId)
  const stars = Number(call.form.satisfaction)
  if (!question) return missing
  if (![1, 2, 3, 4, 5].includes(stars)) return new Refusal('满意度错误')
  if (!question.reply) return sorry('问题尚未答复，暂不能评价')
  if (question.satisfaction) return sorry('您已经评价过了')
  question.satisfaction = stars
  return done
})

const sendCode = signedWith('phone', (call) =>
  isPhone(call.form.phone) ? done : sorry('手机号码格式错误'),
)

function checkAccess({ site, query }: Call) {
  if (!findQuestion(site!, query.id)) return missing
  return isPhone(query.phone) && query.code === smsCode ? done : sorry('验证码错误')
}

function countFor({ site, query: { deptId } }: Call) {
  const department = findDepartment(deptId)
  if (!department) return sorry('部门不存在')
  const own = approvedOf(site!).filter(({ departmentId }) => departmentId === deptId)
  const answered = own.filter(({ reply }) => reply)
  return { ...done, data: figuresOf(department.name, own.length, answered.length) }
}

function rank({ site, form }: Call) {
  const data = rankOf(site!, form.dataType)
  return data ? { ...done, data } : new Refusal('统计周期错误')
}

function upload({ form: { file, fileType, cutVideoImg } }: Call) {
  if (!['0', '1'].includes(String(fileType))) return new Refusal('文件类型错误')
  if (!(file instanceof Blob)) return new Refusal('缺少文件')
  return { ...done, data: storeUpload(file, fileType === '1', cutVideoImg === '1') }
}

const SIDES = ['button1', 'button2']

const vote = personal((call) => {
  const { voteId, clickBtn } = call.form
  const found = findVote(call.site!, voteId)
  const side = SIDES.indexOf(String(clickBtn))
  if (!found || side < 0) return new Refusal('投票不存在')
  if (!castVote(found, readerOf(call), side)) return sorry('您已经投过票了')
  return { ...done, data: ratesOf(found) }
})

const listVotes = ({ site, form }: Call) =>
  resultsOf(votesOf(site!), form, ({ counts, ...record }) => ({
    ...record,
    ...ratesOf({ counts, ...record }),
  }))

/** What citizens ask the departments, and how those do. */
export default {
  'GET /commonapi/home/latestIssue': latest(({ site }) => approvedOf(site!)),
  'GET /commonapi/home/latestReply': latest(replied),
  'GET /commonapi/content/hotContentsV2': signedWith(
    `${PAGE} startTime endTime ${CLASSES}`,
    listHot,
  ),
  'GET /commonapi/content/findByPage': signedWith(PAGE, (call) =>
    'departmentId' in asked(call) || 'keywords' in asked(call)
      ? search(call)
      : new Refusal('缺少参数 keywords'),
  ),
  'POST /commonapi/content/getMyContent': signedWith(`${PAGE} businessType`, listOwn),
  'GET /commonapi/content/questionDetails': signedWith('contentId', tell),
  'POST /commonapi/content/contentPost': signedWith(FORM, publish),
  'POST /commonapi/content/evaluate': signedWith(
    'contentId satisfaction evaluateContent',
    evaluate,
  ),

  'POST /commonapi/content/sendSmsCode': sendCode,
  'POST /commonapi/home/sendSmsCode': sendCode,
  'GET /commonapi/home/checkShareSmsCode': signedWith('id phone code', checkAccess),

  'GET /commonapi/department/getAllDepartment': signed(() => ({ ...done, data: departments })),
  'GET /commonapi/leaderboard/inquiryStatsByDeptId': signedWith('deptId', countFor),
  'POST /commonapi/content/getDepartmentCaseHandleCount': signedWith('dataType', rank),

  'POST /commonapi/public/uploadFile': signedWith('file fileType infoType', upload),

  /** One that people talk about, for the host app's links. */
  'GET /native/question': ({ site }) => ({ id: approvedOf(site!).find(({ reply }) => reply)!.id }),

  'POST /commonapi/vote/findPage': signedWith(PAGE, listVotes),
  'POST /commonapi/vote/doVote': signedWith('voteId clickBtn', vote),
} satisfies Family
