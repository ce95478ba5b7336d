import { computed } from 'vue'
import { isInHost } from 'kit/host/env'
import { useLoad, type LoadStatus } from 'kit/loading/useLoad'
import { usePageQuery } from 'kit/pages'
import { fetchUser, isUserKnown, requireUser, user } from 'kit/user'
import { loginExchange } from '#api/bookerTicket'

/** Whom the host knows. Who isn't logged in can do so here. */
function useHostReader() {
  const userId = computed(() => user.value.id)
  const state = computed<LoadStatus>(() => {
    if (userId.value) return 'ready'
    return isUserKnown.value ? 'empty' : 'loading'
  })
  return {
    userId,
    state,
    load: () => fetchUser().catch(() => {}),
    emptyText: '登录后可以查看自己的预约',
    actionText: '去登录',
    onAction: requireUser,
  }
}

/** Whom the ticket of the link stands for, as long as it lasts. */
function useTicketHolder() {
  const query = usePageQuery()
  const { data, state, refresh } = useLoad(async () => {
    const [answer] = await loginExchange(query('ticket'), query('openId'))
    if (!answer?.msg) return
    const { status, userInfo } = answer.msg
    return status === '500' ? null : (userInfo?.id ?? null)
  })
  return { userId: data, state, load: refresh, emptyText: '链接已失效，请重新获取' }
}

/**
 * Whose bookings are shown. A user that the link merely names counts for nothing: anybody could
 * write it.
 */
export const useBooker = () => (isInHost() ? useHostReader() : useTicketHolder())
