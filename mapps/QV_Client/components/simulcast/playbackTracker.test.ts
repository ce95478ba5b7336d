import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import type { Player, PlayerStatus } from 'kit/player/usePlayer'
import { qvLocalDataUtils, type HistoryEntry } from '#components/history/hostHistory'
import { qv } from '#host'
import { usePlaybackTracker } from './playbackTracker'
import { provideVariant, type VariantName } from './variant'

const video = { source: 'a', contentId: 7, entry: { id: '7', targetUrl: '/a' } }

let saved: HistoryEntry[]
let counted: string[]

beforeEach(() => {
  saved = []
  counted = []
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('MediaConvergenceVelmor/6')
  vi.spyOn(qvLocalDataUtils, 'saveHistory').mockImplementation(async (_kind, entry) => {
    saved.push(entry as HistoryEntry)
  })
  vi.spyOn(qv, 'execCustomMethod').mockImplementation((name, options = {}) => {
    const { contentId, eventCode } = options as { contentId: number; eventCode?: string }
    counted.push(`${eventCode ?? name} ${contentId}`)
  })
})

/** A recording of a minute, of which the viewer sees what the test says. */
function start(variant: VariantName = 'standard') {
  const player = { status: ref<PlayerStatus>('ready'), currentTime: ref(0), duration: ref(60) }
  let begin!: ReturnType<typeof usePlaybackTracker>['begin']
  const Watcher = {
    setup() {
      begin = usePlaybackTracker(() => player as unknown as Player).begin
      return () => null
    },
  }
  const app = createApp({
    setup() {
      provideVariant(variant)
      return () => h(Watcher)
    },
  })
  app.mount(document.createElement('div'))
  begin(video)

  async function watch(seconds: number) {
    player.status.value = 'playing'
    await nextTick()
    for (const end = player.currentTime.value + seconds; player.currentTime.value < end;) {
      player.currentTime.value += 0.5
      await nextTick()
    }
  }
  async function turn(status: PlayerStatus) {
    player.status.value = status
    await nextTick()
  }
  return { player, begin, watch, turn, app }
}

const reached = () => saved.map(({ currentSecond }) => currentSecond)

test('ten seconds count once, however they are put together, and again for the next video', async () => {
  const { player, begin, watch, turn } = start()
  await watch(6)
  await turn('paused')
  player.currentTime.value = 40
  await watch(3)
  expect(counted).toEqual([])
  await watch(12)
  expect(counted).toEqual(['view_video 7', 'tv_online_time 7', 'addIntegral 7'])

  begin({ ...video, contentId: 8 })
  player.currentTime.value = 0
  await watch(10)
  expect(counted.slice(3)).toEqual(['view_video 8', 'tv_online_time 8', 'addIntegral 8'])
})

test('the place reached is saved now and then, at a pause, at the end and on leaving', async () => {
  const { player, watch, turn, app } = start()
  await watch(20)
  await turn('paused')
  await turn('stalled')
  await turn('paused')
  expect(reached()).toEqual([15, 20])

  player.currentTime.value = 60
  await turn('ended')
  expect(saved.at(-1)).toMatchObject({ currentSecond: 60, durationSecond: 60, isFinished: true })
  app.unmount()
  expect(reached(), 'nothing new').toHaveLength(3)
})

test('what was only opened leaves no trace, and the other variant keeps no history', async () => {
  const { player, app } = start()
  player.currentTime.value = 30 // a live stream that waits moves on by itself
  await nextTick()
  app.unmount()
  const other = start('jastel')
  await other.watch(20)
  expect(saved).toEqual([])
  expect(counted).toEqual(['view_video 7', 'addIntegral 7'])
})
