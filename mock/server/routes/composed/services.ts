import { splitIds } from '../../data/community/answers.ts'
import {
  addressOfApp,
  commonServices,
  findService,
  licences,
  servicesOf,
} from '../../data/composed/services.ts'
import { findMember } from '../../data/members.ts'
import { webPage } from '../../html.ts'
import { licence } from '../../images/icon.ts'
import { personal, signedWith } from '../../requestFields.ts'
import { Refusal, Reply, type Call, type Family } from '../../server.ts'

const done = { status: 200, msg: 'success' }

const listClass = ({ form }: Call) => {
  const list = servicesOf(form.classId)
  return list ? { ...done, list } : new Refusal('服务分类不存在')
}

/** Those that nobody knows any more are missing. */
function tellServices({ query }: Call) {
  const found = splitIds(query.appIds).flatMap((id) => findService(id) ?? [])
  return { ...done, obj: Object.fromEntries(found.map((service) => [service.id, service])) }
}

function openLicence({ query }: Call) {
  const { code } = licences.find((one) => one.code === query.appCode) ?? {}
  if (!code) return new Refusal('证照不存在')
  return { ...done, obj: { authUrl: `https://www.velmor.example/licences/${code}?hideTopView=1` } }
}

/** Signed without what only keeps caches from answering. */
const listCommon = ({ query: { _t, ...query }, ...call }: Call) =>
  signedWith('siteId userId', ({ site }) => commonServices(site!))({ ...call, query })

/** Services on composed pages. Some of the files are bare lists. */
export default {
  'POST /miniprogramapi/app/appListByClassId': signedWith('classId', listClass),
  'GET /miniprogramapi/app/detailByIds': signedWith('appIds', tellServices),
  'GET /miniapp/homecommonservicespath/:site.json': listCommon,
  'GET /applet/app/:code/json/app.json'({ params }) {
    const appUrl = addressOfApp(params.code!)
    return appUrl === undefined ? undefined : { appUrl }
  },
  'GET /json/service/icList.json': () => licences,
  'GET /serviceapi/api/service/zeb/face-auth': signedWith('appCode userId', personal(openLicence)),
  /** The host app has seen somebody's face. */
  'POST /native/verify'({ site, json }) {
    const member = findMember(site!, json.userId)
    if (member) member.verifyState = 1
    return done
  },
  'GET www/licences/:code/cover.svg'({ params }) {
    const { name } = licences.find(({ code }) => code === params.code) ?? {}
    return name && new Reply(licence(name).trim(), 'image/svg+xml')
  },
  'GET www/licences/:code': ({ params }) =>
    licences.some(({ code }) => code === params.code)
      ? webPage('电子证照', '请正对屏幕，完成人脸识别后查看。')
      : undefined,
} satisfies Family
