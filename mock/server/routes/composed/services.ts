import { splitIds } from '../../data/community/responses.ts'
import {
  appUrlOf,
  commonServicesOf,
  findService,
  licences,
  servicesInClass,
} from '../../data/composed/services.ts'
import { findUser } from '../../data/users.ts'
import { createWebPage } from '../../html.ts'
import { drawLicence } from '../../images/icons.ts'
import { requireLogin, requireSignedFields } from '../../requestFields.ts'
import { RawResponse, Rejection, type MockRequest, type Routes } from '../../server.ts'

const success = { status: 200, msg: 'success' }

function listServicesInClass({ form }: MockRequest) {
  const list = servicesInClass(form.classId)
  return list ? { ...success, list } : new Rejection('服务分类不存在')
}

/** Returns the services with the given ids. Skips ids that don't exist. */
function getServicesById({ query }: MockRequest) {
  const foundServices = splitIds(query.appIds).flatMap((id) => findService(id) ?? [])
  return {
    ...success,
    obj: Object.fromEntries(foundServices.map((service) => [service.id, service])),
  }
}

/** Returns the URL of a page for face recognition, which users must pass before they see a licence. */
function getLicenceUrl({ query }: MockRequest) {
  const licence = licences.find(({ code }) => code === query.appCode)
  if (!licence) return new Rejection('证照不存在')
  const authUrl = `https://www.velmor.example/licences/${licence.code}?hideTopView=1`
  return { ...success, obj: { authUrl } }
}

/** Lists the services that users need most. The signature doesn't include `_t`, which only prevents caching. */
function listCommonServices(request: MockRequest) {
  const { _t, ...query } = request.query
  const handler = requireSignedFields('siteId userId', ({ edition }) => commonServicesOf(edition!))
  return handler({ ...request, query })
}

/** Services and electronic licences on composed pages. */
export default {
  'POST /miniprogramapi/app/appListByClassId': requireSignedFields('classId', listServicesInClass),
  'GET /miniprogramapi/app/detailByIds': requireSignedFields('appIds', getServicesById),
  'GET /miniapp/homecommonservicespath/:site.json': listCommonServices,
  'GET /applet/app/:code/json/app.json'({ params }) {
    const appUrl = appUrlOf(params.code!)
    return appUrl === undefined ? undefined : { appUrl }
  },
  'GET /json/service/icList.json': () => licences,
  'GET /serviceapi/api/service/zeb/face-auth': requireSignedFields(
    'appCode userId',
    requireLogin(getLicenceUrl),
  ),
  /** Called by the mock host after a user has passed its face recognition. */
  'POST /native/verify'({ edition, json }) {
    const user = findUser(edition!, json.userId)
    if (user) user.verifyState = 1
    return success
  },
  'GET www/licences/:code/cover.svg'({ params }) {
    const licence = licences.find(({ code }) => code === params.code)
    return licence && new RawResponse(drawLicence(licence.name).trim(), 'image/svg+xml')
  },
  'GET www/licences/:code': ({ params }) =>
    licences.some(({ code }) => code === params.code)
      ? createWebPage('电子证照', '请正对屏幕，完成人脸识别后查看。')
      : undefined,
} satisfies Routes
