import { createElement } from '../dom'
import { closeScreen, createEmptyState, createScreen, openScreen, showToast } from '../screens'
import { getEdition, state } from '../state'

/** Titles of the host's pages where users earn points, by alias. */
const TITLES: Record<string, string> = {
  '': '分享有礼',
  sign: '每日签到',
  news: '新闻频道',
  radio: '广播频道',
  profile: '个人资料',
}

/**
 * Opens a screen in place of a native page where users earn points. Its button reports one completed task
 * to the server.
 */
export function openTask(alias: string) {
  const completeButton = createElement('button', { className: 'primary' }, '完成一次')
  completeButton.style.marginTop = '24px'
  completeButton.onclick = async () => {
    completeButton.disabled = true
    const response = await fetch(`${getEdition().serverUrl}/integralapi/report`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ userId: state.userId, channel: alias }),
    })
    const { integral } = await response.json()
    showToast(integral ? `获得 ${integral} 积分` : '今天没有更多积分了')
    closeScreen(screen)
  }
  const screen = createScreen(
    { title: TITLES[alias] ?? `频道 ${alias}` },
    createEmptyState('coin', '在这里完成任务，就能获得积分。', completeButton),
  )
  openScreen(screen)
}
