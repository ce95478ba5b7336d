import { accounts } from '../../../accounts.ts'
import type { Edition } from '../../../editions.ts'
import { hashId, minutesAgo, paginate, imageUrl } from '../../data/common.ts'
import { findUserByPhone } from '../../data/users.ts'
import { createWebPage } from '../../html.ts'
import { requireSignedFields } from '../../requestFields.ts'
import { RawResponse, type MockRequest, type Routes } from '../../server.ts'

const success = { status: 200, msg: 'success' }

/** A day in minutes. */
const DAY = 24 * 60

const [, translator, applicant] = accounts

/** States of a user as a translator. */
const NOT_REGISTERED = 0
const CERTIFIED = 1
const UNDER_REVIEW = 3

function translatorStateOf(edition: Edition, phone: unknown) {
  const id = phone ? findUserByPhone(edition, phone)?.id : undefined
  if (id === translator!.id) return CERTIFIED
  return id === applicant!.id ? UNDER_REVIEW : NOT_REGISTERED
}

const NOTICES: [type: string, text: string, page?: string][] = [
  ['新任务', '您有一篇《海港城市的绿色转型》待翻译，约 1800 字，请于三日内完成。', 'task'],
  ['审校意见', '《古镇灯会》译稿已审校，共 4 处修改，请查看。', 'review'],
  ['稿费通知', '上月稿费已结算，请留意到账短信。'],
  ['新任务', '您有一篇《一座村庄的图书馆》待翻译，约 900 字。', 'task'],
  ['活动通知', '译者线上交流会将于周五晚七点举行，主题是“地名怎么译”。'],
  ['审校意见', '《雪线上的邮路》译稿已通过终审，将于下周见报。', 'review'],
  ['新任务', '您有一篇《老茶馆里的年轻人》待翻译，约 1500 字，请于周日前完成。', 'task'],
]

/** Creates the record of a notice. Every fourth has no title. */
const createNotice = (
  [sourceTypeName, content, page]: (typeof NOTICES)[number],
  index: number,
) => ({
  id: hashId(`notice/${sourceTypeName}/${index}`),
  title: index % 4 === 2 ? '' : sourceTypeName,
  sourceTypeName,
  content,
  createTime: minutesAgo(index * 3 * DAY + 130),
  url: page ? `https://www.velmor.example/translation/${page}.html` : '',
})

/** Notices that a user receives, by the user's state as a translator. */
const notices: Record<number, ReturnType<typeof createNotice>[]> = {
  [CERTIFIED]: Array.from({ length: 47 }, (_, index) =>
    createNotice(NOTICES[index % NOTICES.length]!, index),
  ),
  [UNDER_REVIEW]: [
    createNotice(['认证进度', '您的译员认证申请已受理，预计五个工作日内完成审核。'], 0),
  ],
}

function getNotice({ json }: MockRequest) {
  const notice = Object.values(notices)
    .flat()
    .find(({ id }) => id === json.id)
  return notice ? { ...success, obj: notice } : { status: 500, msg: '消息不存在' }
}

/**
 * Links for translators in the user centre. If a link has no page, its URL is empty, because the mini-app
 * itself knows where it leads.
 */
const LINKS: [alias: string, name: string, icon: string, page?: string][] = [
  ['yyrz', '译员认证', 'shield'],
  ['wdrw', '我的任务', 'pen'],
  ['rzqy', '入驻企业', 'work', 'companies'],
  ['cjwt', '常见问题', 'chat', 'questions'],
  ['ptgg', '平台公告', 'bell', 'announcements'],
]

/**
 * Returns the channel with the links for translators. Two editions have it, and one of them shows the
 * links to all users.
 */
function getTranslatorChannel({ edition }: MockRequest) {
  if (!edition?.subdomain.startsWith('pvtr')) return
  return {
    id: hashId(`${edition.siteId}/yyzx`),
    alias: 'yyzx',
    name: '译员中心',
    siteId: edition.siteId,
    isshow: 1,
    isFixed: edition.subdomain === 'pvtr' ? 0 : 1,
    list: LINKS.map(([alias, name, icon, page], index) => ({
      id: hashId(`${edition.siteId}/${alias}`),
      alias,
      name,
      isshow: 1,
      list: [],
      thumb: imageUrl(`icon/${icon}`, `translator${index}`, 120, 120),
      linkUrl: page ? `https://www.velmor.example/translation/${page}.html` : '',
    })),
  }
}

/** Web pages of the platform for translators, by file name. */
const PAGES: Record<string, [title: string, text: string]> = {
  task: ['译者工作台', '请在电脑上打开，处理您的稿件。'],
  review: ['审校意见', '请在电脑上打开，逐条查看修改。'],
  companies: ['入驻企业', '三十二家出版社和外贸企业在这里寻找译员。'],
  questions: ['常见问题', '怎样成为译员？提交证书照片，五个工作日内答复。'],
  announcements: ['平台公告', '即日起，千字稿酬上调一成，每月十五日结算。'],
}

/** Mock of the translators' mini-app. It only shows which of its pages was opened. */
const TRANSLATOR_APP = `<!doctype html>
<html lang="zh-CN">
  <meta charset="utf-8">
  <meta name="viewport" content="width=device-width">
  <title>译员平台</title>
  <style>
    body { margin: 0; padding: 16px; color: #1f2329; font: 15px/1.6 sans-serif }
    h1 { margin: 0 0 8px; font-size: 18px }
    p { margin: 0; color: #666; overflow-wrap: anywhere }
  </style>
  <h1></h1>
  <p></p>
  <script>
    var names = { authentication: '译员认证', myTasks: '我的任务' }
    function show() {
      var page = location.hash.replace(/[?].*/, '').split('/').pop()
      document.title = document.querySelector('h1').textContent = names[page] || '译员平台'
      document.querySelector('p').textContent = '这里打开的是译员平台的页面：' + (location.hash || '首页')
    }
    onhashchange = show
    show()
  </script>
</html>
`
const getTranslatorApp = () => new RawResponse(TRANSLATOR_APP, 'text/html')

/** The platform for translators. It identifies users by their phone numbers. */
export default {
  'POST /translationapi/message/getMessageList': requireSignedFields(
    'pageNum pageSize phone',
    ({ edition, json }) => ({
      ...success,
      ...paginate(notices[translatorStateOf(edition!, json.phone)] ?? [], json),
    }),
  ),
  'POST /translationapi/message/getMessageInfo': requireSignedFields('id', getNotice),
  'POST /translationapi/interpreter/interpreterOrNot': requireSignedFields(
    'phone',
    ({ edition, json }) => ({
      ...success,
      obj: { type: translatorStateOf(edition!, json.phone) },
    }),
  ),
  'GET /json/channel/yyzx.channeljson': getTranslatorChannel,

  'GET */statics/fenora-translator-h5/': getTranslatorApp,
  'GET */statics/fenora-translator-h5/index.html': getTranslatorApp,
  'GET www/translation/:page.html': ({ params: { page } }) =>
    Object.hasOwn(PAGES, page!) ? createWebPage(...PAGES[page!]!) : undefined,
} satisfies Routes
