import { computed, ref, shallowRef, toRefs, watch } from 'vue'
import { onPageShow } from 'kit/pages'
import { requireUser } from 'kit/user'
import type { Channel } from '#api/channel'
import { qv } from '#host'
import { useAppStore } from '#stores/app'
import { useChannelStore } from '#stores/channel'
import { isPvtrSite } from '#stores/editionChecks'
import { useUserStore } from '#stores/user'

/** What stands in the way of a translator, and what can be done about it. */
export interface TranslatorNotice {
  message: string
  button: string
  act?: () => unknown
}

const STRANGER = 0
const CERTIFIED = 1
const UNDER_REVIEW = 3

const AUTHENTICATION = 'authentication/authentication?hideTopView=1&showstatusbar=1'
const TASKS = 'myTasks/myTasks?hideTopView=1&showstatusbar=1&showStatusBar=1'

/** Entries for certified translators, each with its page; the others are links. */
const PAGES: Partial<Record<string, string>> = { yyrz: AUTHENTICATION, wdrw: TASKS }
const LINKS = ['rzqy', 'cjwt', 'ptgg']

/** Opens a page of the translators' own app, which lies on the edition's server. */
function openTranslatorPage(page: string) {
  const { siteConfig, clientState } = useAppStore().appInfo
  const server = siteConfig?.SUB_DOMAIN ?? clientState?.clientSign.subDomain ?? ''
  qv.openWindow({ url: `${server}/statics/fenora-translator-h5/index.html#/pages/${page}` })
}

const LOGIN: TranslatorNotice = {
  message: '暂未获取到您的登录信息，\n快去登录吧',
  button: '确定',
  act: requireUser,
}
const PHONE: TranslatorNotice = {
  message: '还未获取到译员信息，\n快去绑定手机号吧',
  button: '确定',
}
const NOTICES: Partial<Record<number, TranslatorNotice>> = {
  [STRANGER]: {
    message: '您还未成为译员，\n快去认证吧',
    button: '去认证',
    act: () => openTranslatorPage(AUTHENTICATION),
  },
  [UNDER_REVIEW]: {
    message: '您的译员信息还在审核中，\n请耐心等待',
    button: '确定',
    act: () => qv.getUserInfo({ goLogin: true }), // hosts expect it from who is logged in, too
  },
}

/** What the paper has for its translators, whom it knows by their phones. */
export function useTranslators() {
  const { userInfo } = toRefs(useUserStore())
  const phone = computed(() => userInfo.value?.phone)
  const channel = shallowRef<Channel>()
  /** Once the entries are there, they stay. */
  const isOpen = ref(false)
  const state = ref(STRANGER)
  const notice = shallowRef<TranslatorNotice>()

  /** Asks what the reader is; gives nothing when that fails, or somebody else reads meanwhile. */
  async function check() {
    const asked = phone.value
    if (!asked) return
    const [answer] = await useUserStore().queryTranslatorStatus(asked)
    if (!answer?.obj || asked !== phone.value) return
    state.value = answer.obj.type
    if (state.value === CERTIFIED) isOpen.value = true
    return state.value
  }

  async function load() {
    if (!(await isPvtrSite())) return
    const [found] = await useChannelStore().getChannelListByAlias('yyzx')
    if (found?.isshow !== 1) return
    channel.value = found
    isOpen.value = found.isFixed === 1
    check()
  }
  onPageShow(() => channel.value ?? load())

  watch(phone, () => {
    state.value = STRANGER
    if (channel.value) check()
  })

  let isOpening = false

  async function open({ alias, linkUrl }: Channel) {
    if (linkUrl && LINKS.includes(alias)) return qv.openWindow({ url: linkUrl })
    const page = PAGES[alias]
    if (!page) return
    if (!phone.value) {
      notice.value = userInfo.value ? PHONE : LOGIN
      return
    }
    if (isOpening) return
    isOpening = true
    const found = await check()
    isOpening = false
    if (found === CERTIFIED) openTranslatorPage(page)
    else if (found !== undefined) notice.value = NOTICES[found]
  }

  return {
    entries: computed(() => (isOpen.value ? channel.value?.list : undefined)),
    isCertified: computed(() => state.value === CERTIFIED),
    notice,
    open,
  }
}
