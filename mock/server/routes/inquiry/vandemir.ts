import { pageOf } from '../../data/common.ts'
import { areas, ask, departments, kinds, questionsOf } from '../../data/inquiry/vandemir.ts'
import { findPerson } from '../../data/people.ts'
import { keepFile } from '../../data/uploads.ts'
import { readerOf, signedWith } from '../../requestFields.ts'
import { Refusal, type Call, type Family } from '../../server.ts'
import { signed } from '../../signature.ts'

const REVIEWED = 1

/** Addresses of uploaded files, by the ids under which questions name them. */
const annexes = new Map<string, string>()

function upload({ form: { file, fileType } }: Call) {
  if (!['0', '1'].includes(String(fileType))) return new Refusal('文件类型错误')
  const path = keepFile(file)
  const annexId = String(annexes.size + 1)
  annexes.set(annexId, path)
  return { status: 200, msg: 'success', data: { annexId, path } }
}

function publish(call: Call) {
  const { title, content, annexIds, fileType, departmentName, anonymous } = call.form
  const asker = findPerson(call.site!, readerOf(call))
  if (!asker) return { status: '401', msg: '请先登录' }
  const ids = String(annexIds).split(',').filter(Boolean)
  if (!ids.every((id) => annexes.has(id))) return new Refusal('附件不存在')
  ask(call.site!, anonymous === 'true' ? { ...asker, name: '匿名用户', portrait: '' } : asker, {
    title: String(title),
    content: String(content),
    files: ids.map((id) => annexes.get(id)!),
    hasVideo: fileType === '1',
    department: String(departmentName),
  })
  return { status: '200', msg: '发布成功' }
}

/** Questions to departments. Its calls tell success each in a way of its own. */
export default {
  'GET /inquiryapivandemir/home/latestIssue': signedWith('pageNum pageSize', (call) => {
    if (readerOf(call)) return new Refusal('公开列表不应携带用户')
    const rows = questionsOf(call.site!).filter(({ reviewStatus }) => reviewStatus === REVIEWED)
    const { list: results, total } = pageOf(rows, call.query)
    return { code: 200, msg: 'success', results, total }
  }),
  'POST /inquiryapivandemir/content/getMyContent': signedWith('pageNum pageSize', (call) => {
    const own = questionsOf(call.site!).filter(({ userId }) => userId === readerOf(call))
    const { list: results, total } = pageOf(own, call.form)
    return { status: 200, msg: 'success', results, total }
  }),
  'GET /inquiryapivandemir/content/questionDetails': signedWith('contentId', ({ site, query }) => {
    const data = questionsOf(site!).find(({ id }) => id === query.contentId)
    return data ? { code: 200, msg: 'success', data } : { code: 404, msg: '问题不存在' }
  }),
  'GET /inquiryapivandemir/department/getAllDepartment': signed(() => ({
    code: 200,
    msg: 'success',
    data: departments,
  })),
  'POST /inquiryapivandemir/content/contentPost': signedWith(
    'realName content title annexIds fileType isPublished anonymous returnVisit mobile ' +
      'departmentId departmentName type areaCode',
    publish,
  ),
  'POST /inquiryapi/public/uploadFile': signedWith('file infoType fileType', upload),

  'GET /json/inquiry/contentType.json': () => kinds,
  'GET /json/inquiry/vandemir_area.json': () => areas,
} satisfies Family
