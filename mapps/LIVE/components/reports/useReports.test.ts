/*
 * Feeds useReports from two sides, published files through a mocked getJsonData and channel
 * messages through passOn, and checks which reports are listed, in what order and when. Each test
 * fills `pieces` before it opens a feed, and the order of say and show decides what is tried. The
 * clock starts at noon and moves by hand, so a report's minute tells whether its time has come.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope, type EffectScope } from 'vue'
import { passOn } from '#channel/messages'
import { getJsonData } from '#http'
import { liveStore } from '#liveStore'
import type { LiveDetail, LiveReport } from '#records'
import { useReports } from './useReports'

vi.mock('#http', () => ({ getJsonData: vi.fn(), liveRequest: { post: async () => [{}] } }))

const NOW = Date.parse('2027-01-31T12:00:00')

/** Reports of the minutes before noon, and after it. */
const toReport = (minute: number, content = `${minute}`): LiveReport => ({
  id: `${minute}`,
  content,
  type: 1,
  publishTime: NOW + minute * 60_000,
})
const reportsOf = (...minutes: number[]) => minutes.map((minute) => toReport(minute))

let pieces: LiveReport[][]
let scope: EffectScope

beforeEach(() => {
  vi.useFakeTimers({ now: NOW })
  scope?.stop()
  scope = effectScope()
  liveStore.liveDetail = { staticData: { LIVE_REPORT_MANIFEST: 'manifest' } } as LiveDetail
  vi.mocked(getJsonData).mockImplementation(async (url) => {
    const piecewiseList = pieces.map((_, at) => ({ jsonUrl: `${at}` }))
    // Cloned, because change writes into the reports it finds with Object.assign, which would
    // otherwise alter `pieces`.
    const data = url === 'manifest' ? { piecewiseList } : structuredClone(pieces[Number(url)])
    return [{ data } as never, undefined]
  })
})

/** A feed with a list that is as simple as can be. */
function open(oldestFirst = false) {
  const { reports, oldestFirst: order, load } = scope.run(useReports)!
  order.value = oldestFirst
  const show = async (page = 1) => {
    const answer = await load(page, 4)
    reports.value = [...(page > 1 ? reports.value : []), ...answer!.rows]
  }
  const ids = () => reports.value.map(({ id }) => Number(id))
  return { reports, order, show, ids }
}

const say = (operate: number, data: LiveReport) =>
  passOn({ msgType: 'report', operate, data, ts: NOW })
const [NEW, GONE, CHANGED] = [0, 1, 2]

test('what came before the list was read, or while its order changes, is in it once', async () => {
  pieces = [reportsOf(-9, -8, -7), reportsOf(-6, -5)]
  const feed = open()
  say(NEW, toReport(-5)) // its file has it by now
  say(NEW, toReport(-4))
  await feed.show()
  expect(feed.ids()).toEqual([-4, -5, -6, -7, -8, -9])

  feed.order.value = true
  // Not listed yet: isWhole stays false until a read with the oldest first reaches the end.
  say(NEW, toReport(-3))
  await feed.show()
  expect(feed.ids()).toEqual([-9, -8, -7, -6, -5, -4, -3])
  say(NEW, toReport(-2))
  expect(feed.ids().pop()).toBe(-2)
})

test('with the oldest first, news waits until everything before it has been read', async () => {
  pieces = [reportsOf(-9, -8, -7, -6), reportsOf(-5)]
  const feed = open(true)
  await feed.show()
  // Page 1 left -5 unread, so -4 waits in `arrived` until page 2 finds nothing more and puts it
  // after -5.
  say(NEW, toReport(-4))
  expect(feed.ids()).toEqual([-9, -8, -7, -6])
  await feed.show(2)
  expect(feed.ids()).toEqual([-9, -8, -7, -6, -5, -4])
})

test('a report is seen when its time has come, as it reads by then', async () => {
  pieces = [reportsOf(-1, 2)]
  const feed = open()
  await feed.show()
  say(NEW, toReport(1))
  say(NEW, toReport(3))
  say(CHANGED, toReport(1, 'corrected'))
  say(GONE, toReport(3))
  expect(feed.ids()).toEqual([-1])
  // Minute 1 is due at 60 seconds, and release runs every 5. After 180 more, minute 3 has passed
  // too, and stays away because it was taken out of `scheduled`.
  vi.advanceTimersByTime(65_000)
  expect(feed.reports.value.map(({ content }) => content)).toEqual(['corrected', '-1'])
  vi.advanceTimersByTime(180_000)
  expect(feed.ids()).toEqual([2, 1, -1])
})

test('files that are older than what the channel told bring nothing back', async () => {
  pieces = [reportsOf(-3, -2, -1)]
  const feed = open()
  // Nothing is listed yet, so both messages merely leave their mark in `told`, which load applies
  // to the rows of the older file.
  say(CHANGED, toReport(-3, 'corrected'))
  say(GONE, toReport(-2))
  await feed.show()
  expect(feed.reports.value.map(({ content }) => content)).toEqual(['-1', 'corrected'])
})
