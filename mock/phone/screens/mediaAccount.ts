import { make } from '../dom'
import { follow } from '../follows'
import { empty, show, titled } from '../screens'
import { edition, state } from '../state'
import { askLogin } from './login'

/** The host app's own page of a media account, with as much on it as following takes. */
export async function openMediaAccount(mediaId: string) {
  const answer = await fetch(`${edition().subDomain}/native/accounts/${mediaId}`)
  if (!answer.ok) throw new Error(`没有这个媒体号：${mediaId}`)
  const { name, personnalSign } = await answer.json()
  const { isSubscribe } = await follow({ mediaId })

  const button = make('button', { className: 'primary' })
  button.style.marginTop = '24px'
  function draw(follows: number) {
    button.textContent = follows ? '已关注' : '关注'
  }
  draw(isSubscribe)
  button.onclick = async () => {
    if (!state.user && !(await askLogin())) return
    const now = await follow({ mediaId })
    draw((await follow({ mediaId, isSubscribe: 1 - now.isSubscribe })).isSubscribe)
  }
  show(titled({ title: name }, empty('person', personnalSign || '媒体号主页', button)))
}
