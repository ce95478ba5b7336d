import { getStorage, setStorage } from 'kit/utils/storage'

/** What the room says in either language. Everything else is Chinese. */
const TEXTS = {
  index: {
    multiCamera: ['分会场', 'Multi-camera'],
    packUp: ['收起', 'Pack Up'],
    watch: ['观看', 'Watch'],
    liveBroadcastTime: ['直播时间', 'Live Broadcast Time'],
    scheduledLiveBroadcast: ['预约直播', 'Appointment'],
    appointmentSuccess: ['预约成功', 'Appointment Success'],
  },
  coupon: {
    validityPeriod: ['有效期', 'Validity Period'],
    paidOver: ['实付满', 'Paid over'],
    minus: ['减', 'minus'],
    yuan: ['元', 'yuan'],
    getItImmediately: ['立即领取', 'Get It Immediately'],
  },
  verticalLive: { liveDetail: ['直播详情', 'Details'] },
  chatInputBar: { saySomeThing: ['说点什么...', 'Say something...'], send: ['发送', 'send'] },
  live: {
    notices: ['公告', 'notices'],
    pinnedContent: ['置顶内容', 'Pinned content'],
    silenced: ['管理员已禁言', 'The administrator has been silenced'],
  },
} as const

type Texts = typeof TEXTS
type Key = { [Group in keyof Texts]: `${Group}.${string & keyof Texts[Group]}` }[keyof Texts]

const LOCALE = 'locale'

/** The first visit decides it, by the phone's language. */
function chooseLanguage() {
  const chosen = getStorage(LOCALE)
  if (chosen) return chosen
  const language = /zh/i.test(navigator.language || 'zh') ? 'zh_CN' : 'en'
  setStorage(LOCALE, language)
  return language
}

const isEnglish = chooseLanguage() === 'en'

/** A text of the room by its group and name, such as "index.watch". */
export function t(key: Key): string {
  const [group, name] = key.split('.')
  const both = (TEXTS as unknown as Record<string, Record<string, [string, string]>>)[group!]![
    name!
  ]!
  return both[isEnglish ? 1 : 0]
}
