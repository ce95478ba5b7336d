import { smsCode } from '../../../accounts.ts'
import { hashId, matchesKeywords, minutesAgo, sortNewestFirst } from '../../data/common.ts'
import {
  createStatistics,
  departments,
  findDepartment,
  rankDepartments,
} from '../../data/inquiry/departments.ts'
import { findDictionaryEntry } from '../../data/inquiry/dictionary.ts'
import { findFiles, storeUpload } from '../../data/inquiry/files.ts'
import {
  approvedQuestionsOf,
  findQuestion,
  PENDING,
  questionsOf,
  toDetailRecord,
  toListRecord,
  type Question,
} from '../../data/inquiry/questions.ts'
import {
  createResultsResponse,
  failure,
  isMobileNumber,
  matchesIds,
  splitIds,
  success,
} from '../../data/inquiry/responses.ts'
import { castVote, findVote, voteRatesOf, votesOf } from '../../data/inquiry/votes.ts'
import { findUser } from '../../data/users.ts'
import { fieldsOf, requireLogin, requireSignedFields, userIdOf } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'
import { requireSignature } from '../../signature.ts'

const questionNotFound = new Rejection('问题不存在')
const PAGE_FIELDS = 'pageNum pageSize'
const FILTER_FIELDS = 'industryList regionalList'

/** Returns the questions that match the industries, regions and category in the query string. */
const filterQuestions = (questions: Question[], { query }: MockRequest) =>
  questions.filter(
    (question) =>
      matchesIds(query.industryList, question.industryClassify) &&
      matchesIds(query.regionalList, question.regionalClassify) &&
      (!query.classify || question.classify === query.classify),
  )

/**
 * Whether the request contains the required filter fields: `classify` if it comes from the page for tip-offs,
 * and `FILTER_FIELDS` if it comes from any other page.
 */
const hasFilter = ({ query }: MockRequest) =>
  'classify' in query || FILTER_FIELDS.split(' ').every((name) => name in query)

/**
 * Creates a handler that gets questions from `getQuestions` and lists those that match the request's filter
 * fields.
 */
const listQuestions = (getQuestions: (request: MockRequest) => Question[]) =>
  requireSignedFields(PAGE_FIELDS, (request) =>
    hasFilter(request)
      ? createResultsResponse(
          filterQuestions(getQuestions(request), request),
          request.query,
          toListRecord,
        )
      : new Rejection(`缺少参数 ${FILTER_FIELDS}`),
  )

/** Returns the questions that have a reply, the latest reply first. */
const getAnsweredQuestions = ({ edition }: MockRequest) =>
  sortNewestFirst(
    approvedQuestionsOf(edition!).filter(({ reply }) => reply),
    ({ replyTime }) => replyTime!,
  )

/** Lists the questions from the date `startTime` to the date `endTime`, the most visited first. */
function listPopularQuestions(request: MockRequest) {
  const { startTime, endTime } = request.query
  const questions = filterQuestions(approvedQuestionsOf(request.edition!), request)
    .filter(({ submitTime }) => {
      const date = submitTime.slice(0, 10)
      return String(startTime) <= date && date <= String(endTime)
    })
    .sort((a, b) => b.visitNum - a.visitNum)
  return createResultsResponse(questions, request.query, toListRecord)
}

function searchQuestions(request: MockRequest) {
  const { departmentId, keywords } = request.query
  const questions = filterQuestions(approvedQuestionsOf(request.edition!), request)
    .filter((question) => !departmentId || question.departmentId === departmentId)
    .filter(({ title, content }) => matchesKeywords(title + content, keywords))
  return createResultsResponse(questions, request.query, toListRecord)
}

const listOwnQuestions = requireLogin((request) => {
  const questions = questionsOf(request.edition!).filter(
    ({ userId }) => userId === userIdOf(request),
  )
  return createResultsResponse(questions, request.form, toListRecord)
})

/** Returns a question and counts the visit. Only its author can see it before it is approved. */
function getQuestion(request: MockRequest) {
  const question = findQuestion(request.edition!, request.query.contentId)
  if (!question) return failure('问题不存在')
  const isVisible = question.reviewStatus === 1 || question.userId === userIdOf(request)
  if (!isVisible) return failure('问题正在审核中')
  question.visitNum++
  return { ...success, data: toDetailRecord(question) }
}

const isEmptyOrTooLong = (text: unknown, maxLength: number) =>
  !String(text).trim() || String(text).length > maxLength

/** Returns an error message if the form of a new question is invalid. */
function validateForm(request: MockRequest) {
  const { form, edition } = request
  const { mobile, verificationCode, annexIds, fileType, departmentId } = form
  const ownNumber = findUser(edition!, userIdOf(request))?.phone
  const files = findFiles(splitIds(annexIds), 'annexId')
  if (isEmptyOrTooLong(form.title, 40) || isEmptyOrTooLong(form.content, 500)) {
    return '标题或内容不符合要求'
  }
  if (!findDictionaryEntry('problemClassify', form.problemClassify)) return '问题类型不存在'
  if (!findDictionaryEntry('industryClassify', form.industryClassify)) return '行业分类不存在'
  if (!findDictionaryEntry('regionalClassify', form.regionalClassify)) return '归属区域不存在'
  if (!form.realName) return '请输入姓名'
  if (!isMobileNumber(mobile)) return '手机号码格式错误'
  if (mobile !== ownNumber && verificationCode !== smsCode) return '验证码错误'
  if (!files) return '附件不存在'
  if (files.some(({ isVideo }) => isVideo) !== (fileType === '1')) return '附件类型错误'
  if (departmentId && !findDepartment(departmentId)) return '部门不存在'
}

/** Adds a question, which then waits for a review. */
function createQuestion(request: MockRequest) {
  const error = validateForm(request)
  if (error) return failure(error)
  const { form, edition } = request
  const questions = questionsOf(edition!)
  questions.unshift({
    id: hashId(`${edition!.siteId}/inquiry/${Date.now()}/${questions.length}`),
    userId: userIdOf(request),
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
  return success
}

const FORM_FIELDS =
  `businessType title content problemClassify industryClassify regionalClassify realName mobile
  isPublic verificationCode annexIds fileType questionType`.replace(/\s+/g, ' ')

/** Saves the rating of a reply. Each reply can be rated only once. */
const rateReply = requireLogin((request) => {
  const question = findQuestion(request.edition!, request.form.contentId)
  const stars = Number(request.form.satisfaction)
  if (!question) return questionNotFound
  if (![1, 2, 3, 4, 5].includes(stars)) return new Rejection('满意度错误')
  if (!question.reply) return failure('问题尚未答复，暂不能评价')
  if (question.satisfaction) return failure('您已经评价过了')
  question.satisfaction = stars
  return success
})

/** Pretends to send a code by SMS. The code is always `smsCode`. */
const sendCode = requireSignedFields('phone', (request) =>
  isMobileNumber(request.form.phone) ? success : failure('手机号码格式错误'),
)

/** Checks the phone number and the SMS code that users enter to open a question that isn't public. */
function checkAccess({ edition, query }: MockRequest) {
  if (!findQuestion(edition!, query.id)) return questionNotFound
  return isMobileNumber(query.phone) && query.code === smsCode ? success : failure('验证码错误')
}

/** Returns how many questions a department has received and answered. */
function getStatistics({ edition, query: { deptId } }: MockRequest) {
  const department = findDepartment(deptId)
  if (!department) return failure('部门不存在')
  const questions = approvedQuestionsOf(edition!).filter(
    ({ departmentId }) => departmentId === deptId,
  )
  const answeredQuestions = questions.filter(({ reply }) => reply)
  return {
    ...success,
    data: createStatistics(department.name, questions.length, answeredQuestions.length),
  }
}

function getRanking({ edition, form }: MockRequest) {
  const data = rankDepartments(edition!, form.dataType)
  return data ? { ...success, data } : new Rejection('统计周期错误')
}

function uploadFile({ form: { file, fileType, cutVideoImg } }: MockRequest) {
  if (!['0', '1'].includes(String(fileType))) return new Rejection('文件类型错误')
  if (!(file instanceof Blob)) return new Rejection('缺少文件')
  return { ...success, data: storeUpload(file, fileType === '1', cutVideoImg === '1') }
}

/** Values of `clickBtn`, in the order of the vote's options. */
const VOTE_BUTTONS = ['button1', 'button2']

const castUserVote = requireLogin((request) => {
  const { voteId, clickBtn } = request.form
  const vote = findVote(request.edition!, voteId)
  const option = VOTE_BUTTONS.indexOf(String(clickBtn))
  if (!vote || option < 0) return new Rejection('投票不存在')
  if (!castVote(vote, userIdOf(request), option)) return failure('您已经投过票了')
  return { ...success, data: voteRatesOf(vote) }
})

const listVotes = ({ edition, form }: MockRequest) =>
  createResultsResponse(votesOf(edition!), form, (vote) => {
    const { voteCounts, ...record } = vote
    return { ...record, ...voteRatesOf(vote) }
  })

/** Questions of citizens to departments, statistics about the replies, and votes. */
export default {
  'GET /commonapi/home/latestIssue': listQuestions(({ edition }) => approvedQuestionsOf(edition!)),
  'GET /commonapi/home/latestReply': listQuestions(getAnsweredQuestions),
  'GET /commonapi/content/hotContentsV2': requireSignedFields(
    `${PAGE_FIELDS} startTime endTime ${FILTER_FIELDS}`,
    listPopularQuestions,
  ),
  'GET /commonapi/content/findByPage': requireSignedFields(PAGE_FIELDS, (request) =>
    'departmentId' in fieldsOf(request) || 'keywords' in fieldsOf(request)
      ? searchQuestions(request)
      : new Rejection('缺少参数 keywords'),
  ),
  'POST /commonapi/content/getMyContent': requireSignedFields(
    `${PAGE_FIELDS} businessType`,
    listOwnQuestions,
  ),
  'GET /commonapi/content/questionDetails': requireSignedFields('contentId', getQuestion),
  'POST /commonapi/content/contentPost': requireSignedFields(FORM_FIELDS, createQuestion),
  'POST /commonapi/content/evaluate': requireSignedFields(
    'contentId satisfaction evaluateContent',
    rateReply,
  ),

  'POST /commonapi/content/sendSmsCode': sendCode,
  'POST /commonapi/home/sendSmsCode': sendCode,
  'GET /commonapi/home/checkShareSmsCode': requireSignedFields('id phone code', checkAccess),

  'GET /commonapi/department/getAllDepartment': requireSignature(() => ({
    ...success,
    data: departments,
  })),
  'GET /commonapi/leaderboard/inquiryStatsByDeptId': requireSignedFields('deptId', getStatistics),
  'POST /commonapi/content/getDepartmentCaseHandleCount': requireSignedFields(
    'dataType',
    getRanking,
  ),

  'POST /commonapi/public/uploadFile': requireSignedFields('file fileType infoType', uploadFile),

  /** Returns the id of an answered question. The mock host has a link to this question. */
  'GET /native/question': ({ edition }) => ({
    id: approvedQuestionsOf(edition!).find(({ reply }) => reply)!.id,
  }),

  'POST /commonapi/vote/findPage': requireSignedFields(PAGE_FIELDS, listVotes),
  'POST /commonapi/vote/doVote': requireSignedFields('voteId clickBtn', castUserVote),
} satisfies Routes
