import { computed, ref, shallowRef, watch } from 'vue'
import { user } from 'kit/user'
import { getCommentLotteryRecordList } from '#api/offers'
import { checkLogin } from '#checkLogin'
import { serverTime } from '#clock'
import { acceptedComments } from '#components/comments/sendComment'
import { useOffered } from '#components/offers/useOffered'
import { tell } from '#events'
import { globalData, LiveEnv } from '#globalData'
import { getFileData } from '#http'
import { onMessage } from '#messages'
import type { CommentLottery } from '#records'
import { repeat } from '#room/repeat'

/** A draw among those who say certain words, as one viewer sees it. */
export interface ShownLottery extends CommentLottery {
  /** Milliseconds in which it can still be joined. */
  left: number
  /** The draw has taken place. */
  end: boolean
  /** -1 for who hasn't joined, 1 for a winner. */
  winStatus: number
}

const DRAWN = 2
const NOT_JOINED = -1

/** Draws among those who comment. */
export function useLotteries() {
  const { liveId, env } = globalData
  const address = `/json/live/${encodeURIComponent(liveId)}/commentLottery.json`
  const { rows, shown, areShown, showAll, showOne } = useOffered(() =>
    getFileData<CommentLottery[]>(address, true),
  )

  const now = ref(serverTime())
  repeat(() => (now.value = serverTime()), 1000)

  const drawn = ref<string[]>([])
  const results = shallowRef<Record<string, number>>({})
  const toShown = (lottery: CommentLottery): ShownLottery => ({
    ...lottery,
    left: Math.max(lottery.endTime - now.value, 0),
    end: lottery.status === DRAWN || drawn.value.includes(lottery.activityId),
    winStatus: results.value[lottery.activityId] ?? NOT_JOINED,
  })
  const distance = ({ startTime }: CommentLottery) => Math.abs(startTime - now.value)

  /** Asks what the viewer has joined and won. */
  async function askResults() {
    const { id: userId } = user.value
    if (!userId || !areShown.value) return
    const page = { liveId, pageNum: 1, pageSize: 9999 }
    const [answer] = await getCommentLotteryRecordList({ ...page, userId })
    if (!answer || userId !== user.value.id) return
    results.value = Object.fromEntries(
      (answer.list ?? []).map(({ activityId, winStatus }) => [activityId, winStatus]),
    )
  }
  watch([areShown, acceptedComments], askResults)
  watch(
    () => user.value.id,
    () => {
      results.value = {}
      askResults()
    },
  )

  const winner = ref('')
  onMessage('lotteryWinner', ({ userName = '' }) => (winner.value = userName))
  onMessage('lottery', (lottery, _time, isLate) => {
    const others = rows.value.filter(({ activityId }) => activityId !== lottery.activityId)
    rows.value = [...others, lottery]
    if (!isLate) showOne(lottery)
  })
  onMessage('lotteryEnd', ({ activityId }) => {
    drawn.value.push(activityId)
    setTimeout(askResults, 120) // by then the server knows who has won
  })

  return {
    isOffered: computed(() => rows.value.length > 0),
    shown: computed(() => shown.value.map(toShown).sort((a, b) => distance(a) - distance(b))),
    areShown,
    winner,
    async showAll() {
      if (env !== LiveEnv.CLIENT) return tell('openApp')
      if (await checkLogin()) await showAll()
    },
  }
}
