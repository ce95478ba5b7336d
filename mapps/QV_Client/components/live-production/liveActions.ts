import { findRow } from 'kit/api/findRow'
import { toPlainText } from 'kit/html/markup'
import { toastError, defaultErrorMessage } from 'kit/http/errorMessages'
import { confirm } from 'kit/overlays/confirm'
import { withLoading } from 'kit/overlays/loadingOverlay'
import { deliver } from 'kit/submission/deliver'
import { toast } from 'kit/ui/toast'
import { emitAppEvent } from 'kit/utils/appEvents'
import { LiveState } from '#api/live'
import {
  deleteLive,
  endLive,
  getLiveList,
  offline,
  publish,
  startLive,
  type ManagedLive,
} from '#api/liveProduction'

/** Tells the list of lives that one of them has changed. */
export const LIVE_REFRESH = 'live-refresh'

/** A live as the server has it, or null when it has none; nothing when that can't be had. */
export async function findLive(isIt: (live: ManagedLive) => boolean) {
  for (const onlineState of [2, 1] as const) {
    const live = await findRow(getLiveList, { orderType: 2 as const, onlineState }, isIt)
    if (live !== null) return live && { ...live, isPublished: onlineState === 1 }
  }
  return null
}
type Found = Awaited<ReturnType<typeof findLive>>

interface LiveAction {
  name: string
  call: typeof startLive
  /** Tells it from a live to which it has been done. */
  isDone: (live: Found) => boolean
  isDestructive?: boolean
}

/** Only these are filmed from here; the third kind is a link. */
export const isFilmed = ({ type }: ManagedLive) => type !== 3

export const START: LiveAction = {
  name: '开始直播',
  call: startLive,
  isDone: (live) => live?.liveState === LiveState.ON_AIR,
}
const END: LiveAction = {
  name: '结束直播',
  call: endLive,
  isDone: (live) => live?.liveState === LiveState.REPLAY,
  isDestructive: true,
}
const PUBLISH: LiveAction = { name: '发布', call: publish, isDone: (live) => !!live?.isPublished }
const WITHDRAW: LiveAction = {
  name: '下线',
  call: offline,
  isDone: (live) => !!live && !live.isPublished,
  isDestructive: true,
}
export const DELETE: LiveAction = { name: '删除', call: deleteLive, isDone: (live) => !live }

/** What comes next, by a live's state. */
const NEXT: Partial<Record<number, LiveAction>> = {
  [LiveState.UPCOMING]: START,
  [LiveState.ON_AIR]: END,
}

/** What can be done to a live as it stands. */
export function actionsFor(live: ManagedLive, isPublished: boolean): LiveAction[] {
  const next = NEXT[live.liveState]
  return [...(next && isFilmed(live) ? [next] : []), isPublished ? WITHDRAW : PUBLISH]
}

/** Has the server do it, and says so if it doesn't. */
export async function perform({ name, call, isDone }: LiveAction, id: number | string) {
  const delivery = {
    send: () => call({ id }),
    async wasReceived() {
      const live = await findLive((one) => one.id === id)
      return live === undefined ? undefined : isDone(live)
    },
  }
  const [, error] = (await withLoading(`${name}中...`, () => deliver(`${name} ${id}`, delivery)))!
  if (error) toastError(error, defaultErrorMessage(error))
  emitAppEvent(LIVE_REFRESH)
  return !error
}

/** Asks whether it is meant, and does it. After a failure the question stands for another try. */
export const act = (action: LiveAction, { id, title }: ManagedLive) =>
  confirm(`确定${action.name}“${toPlainText(title)}”吗？`, {
    title: action.name,
    async onConfirm() {
      const isDone = await perform(action, id)
      if (isDone) toast(`${action.name}成功`)
      return isDone
    },
  })
