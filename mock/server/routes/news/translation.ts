import { accounts } from '../../../accounts.ts'
import type { Edition } from '../../../editions.ts'
import { idOf, minutesAgo, pageOf, picture } from '../../data/common.ts'
import { findByPhone } from '../../data/members.ts'
import { webPage } from '../../html.ts'
import { signedWith } from '../../requestFields.ts'
import { Reply, type Call, type Family } from '../../server.ts'

const done = { status: 200, msg: 'success' }
const DAY = 24 * 60

const [, translator, applicant] = accounts

/** States of those who want to translate. */
const STRANGER = 0
const CERTIFIED = 1
const UNDER_REVIEW = 3

/** One phone owner translates for the paper, another would like to. */
function stateOf(site: Edition, phone: unknown) {
  const id = phone ? findByPhone(site, phone)?.id : undefined
  if (id === translator!.id) return CERTIFIED
  return id === applicant!.id ? UNDER_REVIEW : STRANGER
}

const NOTICES: [kind: string, text: string, link?: string][] = [
  ['新任务', '您有一篇《海港城市的绿色转型》待翻译，约 1800 字，请于三日内完成。', 'task'],
  ['审校意见', '《古镇灯会》译稿已审校，共 4 处修改，请查看。', 'review'],
  ['稿费通知', '上月稿费已结算，请留意到账短信。'],
  ['新任务', '您有一篇《一座村庄的图书馆》待翻译，约 900 字。', 'task'],
  ['活动通知', '译者线上交流会将于周五晚七点举行，主题是“地名怎么译”。'],
  ['审校意见', '《雪线上的邮路》译稿已通过终审，将于下周见报。', 'review'],
  ['新任务', '您有一篇《老茶馆里的年轻人》待翻译，约 1500 字，请于周日前完成。', 'task'],
]

/** Every fourth has no title of its own. */
const toNotice = ([sourceTypeName, content, link]: (typeof NOTICES)[number], at: number) => ({
  id: idOf(`notice/${sourceTypeName}/${at}`),
  title: at % 4 === 2 ? '' : sourceTypeName,
  sourceTypeName,
  content,
  createTime: minutesAgo(at * 3 * DAY + 130),
  url: link ? `https://www.velmor.example/translation/${link}.html` : '',
})

const notices: Record<number, ReturnType<typeof toNotice>[]> = {
  [CERTIFIED]: Array.from({ length: 47 }, (_, at) => toNotice(NOTICES[at % NOTICES.length]!, at)),
  [UNDER_REVIEW]: [toNotice(['认证进度', '您的译员认证申请已受理，预计五个工作日内完成审核。'], 0)],
}

function tellNotice({ json }: Call) {
  const notice = Object.values(notices)
    .flat()
    .find(({ id }) => id === json.id)
  return notice ? { ...done, obj: notice } : { status: 500, msg: '消息不存在' }
}

/** What translators find in the user centre; the first two depend on who asks. */
const ENTRIES: [alias: string, name: string, sign: string, page?: string][] = [
  ['yyrz', '译员认证', 'shield'],
  ['wdrw', '我的任务', 'pen'],
  ['rzqy', '入驻企业', 'work', 'companies'],
  ['cjwt', '常见问题', 'chat', 'questions'],
  ['ptgg', '平台公告', 'bell', 'announcements'],
]

/** One of the two papers shows them to every reader. */
function showCentre({ site }: Call) {
  if (!site?.host.startsWith('pvtr')) return
  return {
    id: idOf(`${site.siteId}/yyzx`),
    alias: 'yyzx',
    name: '译员中心',
    siteId: site.siteId,
    isshow: 1,
    isFixed: site.host === 'pvtr' ? 0 : 1,
    list: ENTRIES.map(([alias, name, sign, page], at) => ({
      id: idOf(`${site.siteId}/${alias}`),
      alias,
      name,
      isshow: 1,
      list: [],
      thumb: picture(`icon/${sign}`, `translator${at}`, 120, 120),
      linkUrl: page ? `https://www.velmor.example/translation/${page}.html` : '',
    })),
  }
}

const PAGES: Record<string, [title: string, text: string]> = {
  task: ['译者工作台', '请在电脑上打开，处理您的稿件。'],
  review: ['审校意见', '请在电脑上打开，逐条查看修改。'],
  companies: ['入驻企业', '三十二家出版社和外贸企业在这里寻找译员。'],
  questions: ['常见问题', '怎样成为译员？提交证书照片，五个工作日内答复。'],
  announcements: ['平台公告', '即日起，千字稿酬上调一成，每月十五日结算。'],
}

/** A neighbour's mini-app, of which only this much is played: it says which of its pages was opened. */
const WORKSHOP = `<!doctype html>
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
const showWorkshop = () => new Reply(WORKSHOP, 'text/html')

/** The paper's translators, known by their phones. */
export default {
  'POST /translationapi/message/getMessageList': signedWith(
    'pageNum pageSize phone',
    ({ site, json }) => ({
      ...done,
      ...pageOf(notices[stateOf(site!, json.phone)] ?? [], json),
    }),
  ),
  'POST /translationapi/message/getMessageInfo': signedWith('id', tellNotice),
  'POST /translationapi/interpreter/interpreterOrNot': signedWith('phone', ({ site, json }) => ({
    ...done,
    obj: { type: stateOf(site!, json.phone) },
  })),
  'GET /json/channel/yyzx.channeljson': showCentre,

  'GET */statics/fenora-translator-h5/': showWorkshop,
  'GET */statics/fenora-translator-h5/index.html': showWorkshop,
  'GET www/translation/:page.html': ({ params: { page } }) =>
    Object.hasOwn(PAGES, page!) ? webPage(...PAGES[page!]!) : undefined,
} satisfies Family
