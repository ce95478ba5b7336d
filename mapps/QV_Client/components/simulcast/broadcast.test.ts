/*
 * Drives useBroadcast with a fake clock that starts at 18:50, ten minutes before a broadcast that
 * lasts until 19:30. open() runs it in the setup of a small app and returns its refs together with
 * the chosen day and the visibility, which tests then change. pass() moves the clock and lets
 * pending promises settle, so even zero minutes bring in the first answer.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp, ref } from 'vue'
import { getProgramNewsList } from '#api/programme'
import { useBroadcast } from './broadcast'

vi.mock('#api/programme', () => ({ getProgramNewsList: vi.fn() }))

const TODAY = '2027-01-31'
const evening = { id: 7, startTime: `${TODAY} 19:00:00`, endTime: `${TODAY} 19:30:00` }

let app: ReturnType<typeof createApp>

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(`${TODAY}T18:50:00`) })
  vi.mocked(getProgramNewsList).mockImplementation(async ({ period }) => [
    { id: period, programVodNewsVo: evening },
    undefined,
  ])
})
afterEach(() => {
  app.unmount()
  vi.useRealTimers()
})

const pass = (minutes: number) => vi.advanceTimersByTimeAsync(minutes * 60_000)

async function open({ day = TODAY, isSeen = true, start = {} } = {}) {
  let tab!: ReturnType<typeof useBroadcast>
  const chosen = ref(day)
  const seen = ref(isSeen)
  app = createApp({
    setup() {
      tab = useBroadcast({ code: 'news', day: chosen, start, isSeen: () => seen.value })
      return () => null
    },
  })
  app.mount(document.createElement('div'))
  await pass(0)
  return { ...tab, chosen, seen }
}

test('opened long before, it begins live by itself and ends as a recording that waits', async () => {
  // What the link asks is not used here: a broadcast that begins while the page is open takes
  // autoplay from isSeen(), hence true in spite of this false.
  const { onAir } = await open({ start: { autoplay: false, startAt: 0 } })
  expect(onAir.value).toBeUndefined()

  await pass(10)
  expect(onAir.value).toMatchObject({ isLive: true, autoplay: true })
  expect(getProgramNewsList).toHaveBeenCalledTimes(1)

  await pass(30)
  expect(onAir.value).toMatchObject({ isLive: false, autoplay: false })
  expect(getProgramNewsList, 'the recording has an address now').toHaveBeenCalledTimes(2)

  // The refreshed programme is a new object, so the watcher runs again but asks for no further
  // refresh. Without that check the requests would go on without end.
  await pass(60)
  expect(getProgramNewsList).toHaveBeenCalledTimes(2)
})

test('what begins while another tab is shown stays silent', async () => {
  const { onAir, seen } = await open()
  // Visibility is read at the moment the broadcast begins, so it has to change before 19:00.
  seen.value = false
  await pass(10)
  expect(onAir.value).toMatchObject({ isLive: true, autoplay: false })
})

test('a link starts the first recording, not that of another day', async () => {
  const { onAir, chosen } = await open({
    day: '2027-01-30',
    start: { autoplay: true, startAt: 60 },
  })
  expect(onAir.value).toMatchObject({ isLive: false, autoplay: true, startAt: 60 })
  // A change from one day to another discards what the link asked, so this recording waits and has
  // no startAt at all.
  chosen.value = '2027-01-29'
  await pass(0)
  expect(onAir.value).toMatchObject({ programme: { day: '2027-01-29' }, autoplay: false })
  expect(onAir.value).not.toHaveProperty('startAt')
})

test('a late answer for the former day is dropped', async () => {
  const { onAir, chosen } = await open({ day: '2027-01-30' })
  const answer = vi.mocked(getProgramNewsList).getMockImplementation()!
  // Just the next request, for the 29th, takes five seconds; the 28th is answered at once. The
  // minute that passes below lets the late answer arrive last, when it must not replace the newer
  // day.
  vi.mocked(getProgramNewsList).mockImplementationOnce(async (query) => {
    await new Promise((done) => setTimeout(done, 5000))
    return answer(query)
  })
  chosen.value = '2027-01-29'
  await pass(0)
  chosen.value = '2027-01-28'
  await pass(1)
  expect(onAir.value?.programme.day).toBe('2027-01-28')
})
