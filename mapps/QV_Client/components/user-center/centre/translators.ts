import { computed, ref, shallowRef, toRefs, watch } from 'vue'
import { NETWORK_ERROR } from 'kit/http/errorMessages'
import { retryInBackground } from 'kit/loading/retryInBackground'
import { useLoad } from 'kit/loading/useLoad'
import { toast } from 'kit/ui/toast'
import { requireUser } from 'kit/user'
import { findChannel, type Channel } from '#api/channel'
import { qv } from '#host'
import { useAppStore } from '#stores/app'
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
  /** Once the entries are there, they stay. */
  const isOpen = ref(false)
  const state = ref(STRANGER)
  const notice = shallowRef<TranslatorNotice>()

  /** Loads the user's state. Returns `undefined` if that fails, or if another user has logged in meanwhile. */
  async function check() {
    const asked = phone.value
    if (!asked) return
    const [answer] = await useUserStore().queryTranslatorStatus(asked)
    if (!answer || asked !== phone.value) return
    state.value = answer.obj?.type ?? STRANGER
    if (state.value === CERTIFIED) isOpen.value = true
    return state.value
  }

  const { data: channel } = retryInBackground(
    useLoad(async () => {
      if (!(await isPvtrSite())) return useAppStore().appInfo.siteInfo && null
      const found = await findChannel('yyzx')
      return found && (found.isshow === 1 ? found : null)
    }),
  )
  watch(channel, (found) => {
    isOpen.value ||= found?.isFixed === 1
  })

  const { reload: reloadState } = retryInBackground(
    useLoad(async () => (channel.value && phone.value ? check() : null)),
  )
  watch(phone, () => {
    state.value = STRANGER
  })
  watch([channel, phone], reloadState)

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
    const asked = phone.value
    const found = await check()
    isOpening = false
    if (asked !== phone.value) return // another user has logged in
    if (found === CERTIFIED) openTranslatorPage(page)
    else if (found === undefined) toast(NETWORK_ERROR)
    else notice.value = NOTICES[found]
  }

  return {
    entries: computed(() => (isOpen.value ? channel.value?.list : undefined)),
    isCertified: computed(() => state.value === CERTIFIED),
    notice,
    open,
  }
}
