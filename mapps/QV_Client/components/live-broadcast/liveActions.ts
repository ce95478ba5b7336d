import { busy } from 'kit/busy'
import { confirm } from 'kit/confirm'
import { emit } from 'kit/events'
import { wordsOf } from 'kit/markup'
import { toast } from 'kit/toast'
import { outcome } from '#api/answer'
import { LiveState } from '#api/live'
import { endLive, offline, publish, startLive, type ManagedLive } from '#api/liveProduction'

/** Tells the list of lives that one of them has changed. */
export const LIVE_REFRESH = 'live-refresh'

/** Only these are filmed from here; the third kind is a link. */
export const isFilmed = ({ type }: ManagedLive) => type !== 3

const START = { name: '开始直播', call: startLive }
const END = { name: '结束直播', call: endLive, isGrave: true }
const PUBLISH = { name: '发布', call: publish }
const WITHDRAW = { name: '下线', call: offline, isGrave: true }
export type LiveAction = typeof START & { isGrave?: boolean }

/** What can be done to a live as it stands. */
export function actionsFor(live: ManagedLive, isPublished: boolean): LiveAction[] {
  const next = { [LiveState.UPCOMING]: [START], [LiveState.ON_AIR]: [END], [LiveState.REPLAY]: [] }
  return [...(isFilmed(live) ? next[live.liveState] : []), isPublished ? WITHDRAW : PUBLISH]
}

/** Asks whether it is meant, and does it. After a failure the question stands for another try. */
export const act = ({ name, call }: LiveAction, { id, title }: ManagedLive) =>
  confirm(`确定${name}“${wordsOf(title)}”吗？`, {
    title: name,
    async work() {
      const { done, msg } = await busy(`${name}中...`, () => outcome(call({ id })))
      toast(done ? `${name}成功` : msg || `${name}失败，请重试`)
      emit(LIVE_REFRESH) // after a failure, too: only its answer may have been lost
      return done
    },
  })
