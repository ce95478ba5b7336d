/*
 * Handles file uploads, new questions and question lists for one edition's own API. A client
 * uploads its files first and receives an `annexId` for each, then submits the question with these
 * ids, which `createQuestion` turns back into paths. The map that links the two steps belongs to
 * the module, so all requests share it and its ids are lost on a restart. Both lists filter before
 * they paginate, so that `total` counts just the questions the caller may page through.
 */
import { paginate } from '../../data/common.ts'
import {
  addQuestion,
  areas,
  departments,
  questionsOf,
  questionTypes,
} from '../../data/inquiry/vandemir.ts'
import { findPerson } from '../../data/people.ts'
import { saveUpload } from '../../data/uploads.ts'
import { requireSignedFields, userIdOf } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'
import { requireSignature } from '../../signature.ts'

/** Value of `reviewStatus` for approved questions. */
const APPROVED = 1

/** URLs of uploaded files by `annexId`. The form for a new question contains these ids instead of the files. */
const uploadUrls = new Map<string, string>()

function uploadFile({ form: { file, fileType } }: MockRequest) {
  // `fileType` is only validated here and isn't stored with the upload. Whether a question has a
  // video depends on the `fileType` of its own form.
  if (!['0', '1'].includes(String(fileType))) return new Rejection('文件类型错误')
  const path = saveUpload(file)
  // The first upload gets '1' and the second '2'. Ids stay unique because entries are never
  // removed from the map.
  const annexId = String(uploadUrls.size + 1)
  uploadUrls.set(annexId, path)
  return { status: 200, msg: 'success', data: { annexId, path } }
}

function createQuestion(request: MockRequest) {
  const { title, content, annexIds, fileType, departmentName, anonymous } = request.form
  const user = findPerson(request.edition!, userIdOf(request))
  // Takes the place of `requireLogin`: the person's record is needed as the author anyway, and
  // without one nothing is saved.
  if (!user) return { status: '401', msg: '请先登录' }
  // '3,5' becomes ['3', '5']. Splitting an empty string gives [''], which `filter(Boolean)`
  // removes, so a question without files passes the next check.
  const ids = String(annexIds).split(',').filter(Boolean)
  if (!ids.every((id) => uploadUrls.has(id))) return new Rejection('附件不存在')
  // The spread makes a copy, so hiding the name and portrait leaves the person's own record
  // unchanged.
  const author = anonymous === 'true' ? { ...user, name: '匿名用户', portrait: '' } : user
  addQuestion(request.edition!, author, {
    title: String(title),
    content: String(content),
    files: ids.map((id) => uploadUrls.get(id)!),
    hasVideo: fileType === '1',
    department: String(departmentName),
  })
  return { status: '200', msg: '发布成功' }
}

/** Lists the approved questions. Mini-apps must request this public list without a user id. */
function listQuestions(request: MockRequest) {
  if (userIdOf(request)) return new Rejection('公开列表不应携带用户')
  const questions = questionsOf(request.edition!).filter(
    ({ reviewStatus }) => reviewStatus === APPROVED,
  )
  const { list: results, total } = paginate(questions, request.query)
  return { code: 200, msg: 'success', results, total }
}

/**
 * Unlike the public list, this includes the user's questions in any review state. The page fields
 * come from the form because this is a POST request.
 */
function listOwnQuestions(request: MockRequest) {
  const questions = questionsOf(request.edition!).filter(
    ({ userId }) => userId === userIdOf(request),
  )
  const { list: results, total } = paginate(questions, request.form)
  return { status: 200, msg: 'success', results, total }
}

/**
 * Ids are compared strictly, without conversion, and `reviewStatus` plays no part in the lookup.
 */
function getQuestion({ edition, query }: MockRequest) {
  const data = questionsOf(edition!).find(({ id }) => id === query.contentId)
  return data ? { code: 200, msg: 'success', data } : { code: 404, msg: '问题不存在' }
}

/**
 * Questions to departments in the edition `vandemir`, which has a separate API for them. In some responses
 * the field `status` is called `code`, and in others it is a string.
 */
export default {
  'GET /inquiryapivandemir/home/latestIssue': requireSignedFields(
    'pageNum pageSize',
    listQuestions,
  ),
  'POST /inquiryapivandemir/content/getMyContent': requireSignedFields(
    'pageNum pageSize',
    listOwnQuestions,
  ),
  'GET /inquiryapivandemir/content/questionDetails': requireSignedFields('contentId', getQuestion),
  'GET /inquiryapivandemir/department/getAllDepartment': requireSignature(() => ({
    code: 200,
    msg: 'success',
    data: departments,
  })),
  'POST /inquiryapivandemir/content/contentPost': requireSignedFields(
    'realName content title annexIds fileType isPublished anonymous returnVisit mobile ' +
      'departmentId departmentName type areaCode',
    createQuestion,
  ),
  'POST /inquiryapi/public/uploadFile': requireSignedFields('file infoType fileType', uploadFile),

  'GET /json/inquiry/contentType.json': () => questionTypes,
  'GET /json/inquiry/vandemir_area.json': () => areas,
} satisfies Routes
