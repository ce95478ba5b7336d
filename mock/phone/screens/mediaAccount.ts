import { createElement } from '../dom'
import { loadFollow, saveFollow } from '../follows'
import { createEmptyState, createScreen, openScreen } from '../screens'
import { getEdition, state } from '../state'
import { openLogin } from './login'

/**
 * Opens the host app's own page for a media account. In the mock host the user can only follow the account
 * there. Throws if there is no such account.
 */
export async function openMediaAccount(mediaId: string) {
  const response = await fetch(`${getEdition().serverUrl}/native/accounts/${mediaId}`)
  if (!response.ok) throw new Error(`没有这个媒体号：${mediaId}`)
  const { name, personnalSign } = await response.json()
  const follow = await loadFollow(mediaId)

  const followButton = createElement('button', { className: 'primary' })
  followButton.style.marginTop = '24px'
  function updateLabel(isSubscribe: number) {
    followButton.textContent = isSubscribe ? '已关注' : '关注'
  }
  updateLabel(follow.isSubscribe)
  followButton.onclick = async () => {
    if (!state.userId && !(await openLogin())) return
    const currentFollow = await loadFollow(mediaId)
    const newFollow = await saveFollow(mediaId, 1 - currentFollow.isSubscribe)
    updateLabel(newFollow.isSubscribe)
  }
  openScreen(
    createScreen(
      { title: name },
      createEmptyState('person', personnalSign || '媒体号主页', followButton),
    ),
  )
}
