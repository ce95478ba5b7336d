import { make } from '../dom'
import { close, empty, show, titled, toast } from '../screens'
import { edition, state } from '../state'

/** Pages of the host app on which people earn points, by their alias. */
const PAGES: Record<string, string> = {
  '': '分享有礼',
  sign: '每日签到',
  news: '新闻频道',
  radio: '广播频道',
  profile: '个人资料',
}

/** A page where something is to be done; the host app tells the media centre when it is. */
export function openTask(channel: string) {
  const done = make('button', { className: 'primary' }, '完成一次')
  done.style.marginTop = '24px'
  done.onclick = async () => {
    done.disabled = true
    const answer = await fetch(`${edition().subDomain}/integralapi/report`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ userId: state.user, channel }),
    })
    const { integral } = await answer.json()
    toast(integral ? `获得 ${integral} 积分` : '今天没有更多积分了')
    close(screen)
  }
  const screen = titled(
    { title: PAGES[channel] ?? `频道 ${channel}` },
    empty('coin', '在这里完成任务，就能获得积分。', done),
  )
  show(screen)
}
