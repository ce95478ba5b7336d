/*
 * Serves a translator's notices and tells whether a phone belongs to a translator. The notices are
 * made up once at load; the list and the single lookup read the same array, so an id from the list
 * can be looked up afterwards. A phone that isn't the translator's still gets a successful answer,
 * with an empty list or type 0.
 */
import { accounts } from '../accounts.ts'
import { signedWith } from '../asked.ts'
import type { Family } from '../centre.ts'
import { webPage } from '../webPage.ts'
import { idOf, minutesAgo, pageOf } from './records/common.ts'

const done = { status: 200, msg: 'success' }
const DAY = 24 * 60

const NOTICES: [kind: string, text: string, link?: string][] = [
  ['新任务', '您有一篇《海港城市的绿色转型》待翻译，约 1800 字，请于三日内完成。', 'task'],
  ['审校意见', '《古镇灯会》译稿已审校，共 4 处修改，请查看。', 'review'],
  ['稿费通知', '上月稿费已结算，请留意到账短信。'],
  ['新任务', '您有一篇《一座村庄的图书馆》待翻译，约 900 字。', 'task'],
  ['活动通知', '译者线上交流会将于周五晚七点举行，主题是“地名怎么译”。'],
]

/**
 * The newest comes first, three days apart: notice 0 is 130 minutes old, notice 1 is 4320 + 130 =
 * 4450. Titles are empty at 2, 6, 10 and so on, while `sourceTypeName` is filled in throughout.
 */
const notices = Array.from({ length: 28 }, (_, at) => {
  const [sourceTypeName, content, link] = NOTICES[at % NOTICES.length]!
  return {
    id: idOf(`notice/${at}`),
    ...{ title: at % 4 === 2 ? '' : sourceTypeName, sourceTypeName, content },
    createTime: minutesAgo(at * 3 * DAY + 130),
    url: link ? `https://www.velmor.example/translation/${link}.html` : '',
  }
})

/** One phone owner translates for the paper. */
const isTranslator = (phone: unknown) => phone === accounts[1]!.phone

/** The paper's translators, known by their phones. */
export default {
  'POST /translationapi/message/getMessageList': signedWith(
    'pageNum pageSize phone',
    ({ json }) => ({ ...done, ...pageOf(isTranslator(json.phone) ? notices : [], json) }),
  ),
  'POST /translationapi/message/getMessageInfo': signedWith('id', ({ json }) => {
    const notice = notices.find(({ id }) => id === json.id)
    return notice ? { ...done, obj: notice } : { status: 500, msg: '消息不存在' }
  }),
  'POST /translationapi/interpreter/interpreterOrNot': signedWith('phone', ({ json }) => ({
    ...done,
    obj: { type: isTranslator(json.phone) ? 1 : 0 },
  })),
  'GET www/translation/:page.html': () => webPage('译者工作台', '请在电脑上打开，处理您的稿件。'),
} satisfies Family
