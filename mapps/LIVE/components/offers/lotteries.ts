import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { toastError, defaultErrorMessage } from 'kit/http/errorMessages'
import { user } from 'kit/user'
import { getCommentLotteryRecordList } from '#api/offers'
import { onMessage } from '#channel/messages'
import { checkLogin } from '#checkLogin'
import { serverTime } from '#clock'
import { acceptedComments, sendComment } from '#components/comments/sendComment'
import { tell } from '#events'
import { globalData, isInApp } from '#globalData'
import { getFileList } from '#http'
import type { CommentLottery } from '#records'
import { repeat } from '#room/repeat'
import { standingOf, type Standing } from './standing'
import { useOffered } from './useOffered'

/** A draw among those who say certain words, as one viewer sees it. */
export interface ShownLottery extends CommentLottery {
  /** Milliseconds in which it can still be joined. */
  left: number
  /** Nothing until the server has told. */
  standing?: Standing
}

const DRAWN = 2
const JOINED = 0
const NOT_JOINED = -1

/** What the viewer has joined and won, by the id of the draw. */
const results = shallowRef<Record<string, number>>()
const joining = reactive(new Set<string>())
export const isJoining = ({ activityId }: ShownLottery) => joining.has(activityId)

/** Says the words for the viewer, once. */
export async function joinLottery({ activityId, content = '', standing }: ShownLottery) {
  if (!isInApp()) return tell('openApp')
  if (!standing || joining.has(activityId)) return
  joining.add(activityId)
  const viewer = await checkLogin()
  const isAccepted = viewer && (await sendComment({ content })) === 'accepted'
  if (isAccepted && viewer.id === user.value.id) {
    results.value = { ...results.value, [activityId]: JOINED }
  }
  joining.delete(activityId)
}

/** Draws among those who comment. */
export function useLotteries() {
  const { liveId } = globalData
  const address = `/json/live/${encodeURIComponent(liveId)}/commentLottery.json`
  const { rows, shown, areShown, hearOf, showAll, showOne } = useOffered({
    ask: () => getFileList<CommentLottery>(address, true),
    idOf: ({ activityId }) => activityId,
  })

  const now = ref(serverTime())
  repeat(() => {
    now.value = serverTime()
  }, 1000)
  /** Cards keep their order while they are looked at. */
  const openedAt = ref(now.value)
  const distance = ({ startTime }: CommentLottery) => Math.abs(startTime - openedAt.value)

  /** Draws of which the room's channel told, and those whose results are known, too. */
  const ended = new Set<string>()
  const drawn = ref<string[]>([])
  function toShown(lottery: CommentLottery): ShownLottery {
    const left = Math.max(lottery.endTime - now.value, 0)
    const isDrawn = lottery.status === DRAWN || drawn.value.includes(lottery.activityId)
    const result = results.value && (results.value[lottery.activityId] ?? NOT_JOINED)
    return { ...lottery, left, standing: standingOf(left, isDrawn, result) }
  }

  let question = 0
  /** Asks what the viewer has joined and won. When that can't be had, cards stay as they are. */
  async function askResults() {
    if (!areShown.value) return
    const mine = ++question
    const endedBefore = [...ended]
    const { id: userId } = user.value
    const query = { liveId, pageNum: 1, pageSize: 9999 }
    const [answer, refusal] = userId
      ? await getCommentLotteryRecordList({ ...query, userId })
      : [{ list: [] }]
    if (mine !== question) return
    if (answer) {
      const records = answer.list ?? []
      results.value = Object.fromEntries(records.map((one) => [one.activityId, one.winStatus]))
      drawn.value = endedBefore
    } else if (!results.value) {
      areShown.value = false
      toastError(refusal!, defaultErrorMessage(refusal!))
    }
  }
  watch([areShown, acceptedComments], askResults)
  watch(
    () => user.value.id,
    () => {
      results.value = undefined
      winner.value = ''
      askResults()
    },
  )

  const cards = computed(() => shown.value.map(toShown).sort((a, b) => distance(a) - distance(b)))
  // The last comments before the end may have been accepted meanwhile.
  const running = computed(() => cards.value.filter(({ left }) => left > 0).length)
  watch(running, (count, before) => count < before && askResults())

  const winner = ref('')
  onMessage('lotteryWinner', ({ userName }) => {
    winner.value = userName || '您'
    askResults()
  })
  onMessage('lottery', (lottery, time, isLate) => {
    hearOf(lottery.activityId, { isOn: true, time, row: lottery })
    if (isLate) return
    results.value = {} // nobody has joined it yet
    showOne(lottery)
  })
  onMessage('lotteryEnd', ({ activityId }) => {
    ended.add(activityId)
    setTimeout(askResults, 120) // by then the server knows who has won
  })

  return {
    isOffered: computed(() => rows.value.length > 0),
    shown: cards,
    areShown,
    winner,
    async showAll() {
      if (!isInApp()) return tell('openApp')
      if (!(await checkLogin())) return
      results.value = undefined
      openedAt.value = serverTime()
      await showAll()
    },
  }
}
