/*
 * Plays the producer, the viewer and the published files against useScenes, and reads the outcome
 * from `watched` and the computed values of seen.ts. enter fills liveStore before it runs
 * useScenes, whose watcher acts at once. A scene list comes back when arrive lets it, so a test
 * can send messages or change `scenes` while a request is open; recordings are answered without
 * such a wait. Retries come as a test moves the faked clock on.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope, nextTick, type EffectScope } from 'vue'
import { passOn } from '#channel/messages'
import { getFileData, getJsonData } from '#http'
import { liveStore } from '#liveStore'
import type { LiveDetail, LiveScene } from '#records'
import { chooseReview, chooseScene } from './choices'
import { watched } from './scenes'
import { film, isAbsent, isHalted, isHidden, placeOnAir } from './seen'
import { useScenes } from './useScenes'

vi.mock('#http', () => ({ getFileData: vi.fn(), getJsonData: vi.fn(), liveRequest: {} }))

const [LYING, STANDING] = [1, 2]

/**
 * The resource is laid over the defaults one field at a time, so that { hlsUrl: '' } takes away
 * that stream and keeps the delayed and the smaller one.
 */
const toScene = (id: string, given: Partial<LiveScene> = {}): LiveScene => ({
  id,
  title: id,
  streamType: 1,
  displayState: 1,
  ...given,
  resource: {
    hlsUrl: `${id}.m3u8`,
    hlsTransUrl: `${id}-low.m3u8`,
    hlsDelayUrl: `${id}-late.m3u8`,
    qualityType: 1,
    ...given.resource,
  },
})

/** What the files tell next; each answer waits until the test lets it come. */
let scenes: LiveScene[] | undefined
let answer: () => void
let scope: EffectScope

beforeEach(() => {
  vi.useFakeTimers()
  scope?.stop()
  // `watched` belongs to the module and outlives a test: a scene and address left in it could be
  // kept by receive, where the first of the new list is expected.
  Object.assign(watched, { sceneId: '', address: '', reviewId: '' })
  publishReviews()
  vi.mocked(getFileData).mockImplementation(async () => {
    // Copied when the request is made: what a test puts into `scenes` afterwards is told by the
    // next request.
    const told = structuredClone(scenes)
    await new Promise<void>((done) => {
      answer = done
    })
    return told
  })
})

const publishReviews = (...ids: string[]) =>
  vi
    .mocked(getJsonData)
    .mockResolvedValue([
      { data: ids.map((id) => ({ id, title: id, url: `${id}.mp4` })) },
      undefined,
    ])
const refuseReviews = (status: number) =>
  vi.mocked(getJsonData).mockResolvedValue([undefined, { response: { status, data: '' } }])

async function enter(first: LiveScene[], { type = LYING, liveState = 2 } = {}) {
  scenes = first
  const staticData = { LIVE_SCENE: 'scenes', LIVE_REVIEW_VIDEO: 'reviews' }
  const liveDetail = { type, staticData } as LiveDetail
  Object.assign(liveStore, { liveDetail, liveState, sceneJsonData: [], reviewJsonData: [] })
  scope = effectScope()
  scope.run(useScenes)
  if (liveState === 2) await arrive()
}

async function arrive() {
  answer()
  await vi.advanceTimersByTimeAsync(0)
}

const say = (operate: number, data: object = {}) =>
  passOn({ msgType: 'live', operate, data, ts: 0 })

test('a new list leaves viewers with their scene, and hides what was hidden meanwhile', async () => {
  await enter([toScene('a'), toScene('b'), toScene('c')])
  chooseScene('c')
  scenes = [toScene('b'), toScene('a'), toScene('c')]
  say(12)
  expect(film.value).toBeUndefined()
  // Said while the list is on its way, which still shows c: receive repeats it on the new list, or
  // c would play.
  say(13, { sceneId: 'c', displayState: 0 })
  await arrive()
  expect([watched.sceneId, film.value]).toEqual(['c', undefined])
  say(13, { sceneId: 'c', displayState: 1 })
  expect(film.value?.source).toBe('c.m3u8')
})

test('everybody goes over to the new main scene, and to another one when theirs is gone', async () => {
  await enter([toScene('a'), toScene('b')])
  say(14, { sceneId: 'b' })
  expect(film.value?.source).toBe('b.m3u8')
  scenes = [toScene('c')]
  // goToScene has already led to b from the old list; the new one is asked for after 1200 ms. It
  // lacks b, so its first scene is taken.
  await vi.advanceTimersByTimeAsync(1200)
  await arrive()
  expect(film.value?.source).toBe('c.m3u8')
})

// Delay counts unless viewers can choose the quality, which takes a lying room, streamType 1 or 2,
// qualityType 2 and an hlsTransUrl. Upright, no choice is offered, so the same scene plays a-late,
// and displayState is passed over.
test.each([
  ['as filmed', LYING, {}, 'a.m3u8'],
  ['delayed', LYING, { delayStatus: 1 }, 'a-late.m3u8'],
  ['in fewer pixels', LYING, { resource: { qualityType: 2 } }, 'a-low.m3u8'],
  ['without fewer pixels', LYING, { resource: { qualityType: 2, hlsTransUrl: '' } }, 'a.m3u8'],
  ['where viewers choose', LYING, { delayStatus: 1, resource: { qualityType: 2 } }, 'a-low.m3u8'],
  ['upright', STANDING, { delayStatus: 1, resource: { qualityType: 2 } }, 'a-late.m3u8'],
  ['upright and hidden', STANDING, { displayState: 0 }, 'a.m3u8'],
])('a scene %s', async (_how, type, given, source) => {
  await enter([toScene('a', given)], { type })
  expect(film.value?.source).toBe(source)
})

test('the producer changes the streams of a scene; a room that stands knows only the first', async () => {
  for (const [type, seen] of [
    [LYING, 'a.m3u8'],
    [STANDING, 'a-low.m3u8'],
  ] as const) {
    await enter([toScene('a'), toScene('b')], { type })
    // Lying, this changes b alone, which nobody watches. Standing, findScene gives the first scene
    // for whatever id, so a goes over to a-low.
    say(17, { sceneId: 'b', qualityType: 2 })
    expect(film.value?.source).toBe(seen)
    say(18, { sceneId: 'a', status: 1 })
    expect(film.value?.source).toBe('a-late.m3u8')
    say(17, { sceneId: 'a', qualityType: 1 })
    expect(film.value?.source).toBe('a.m3u8')
    scope.stop()
  }
})

test('a live that begins is asked for until its scenes are there', async () => {
  await enter([], { liveState: 1 })
  liveStore.liveState = 2
  // The watcher on liveState doesn't run at once; without this wait no request would be open for
  // arrive to answer.
  await nextTick()
  await arrive()
  scenes = [toScene('a')]
  await vi.advanceTimersByTimeAsync(3000)
  await arrive()
  expect(film.value?.source).toBe('a.m3u8')
  expect(getFileData).toHaveBeenLastCalledWith('scenes', true)
})

test('a scene without a stream is asked for until it has one, whoever leads there', async () => {
  const bare = { id: 'a', title: 'a', streamType: 1, displayState: 1 } as LiveScene
  await enter([bare, { ...bare, id: 'b' }])
  expect([watched.sceneId, film.value, watched.isMissing]).toEqual(['a', undefined, false])
  // a came without a resource; complete gave it an empty one, or setting its qualityType would
  // throw. goOver leaves the empty address alone, as a retry is already due.
  say(17, { sceneId: 'a', qualityType: 2 })
  say(18)
  scenes = [bare, toScene('b')]
  chooseScene('b')
  await arrive()
  expect(film.value?.source).toBe('b.m3u8')

  chooseScene('a')
  expect([film.value, isAbsent.value]).toEqual([undefined, false])
  await arrive()
  scenes = [toScene('a'), toScene('b')]
  await vi.advanceTimersByTimeAsync(1000)
  await arrive()
  expect(film.value?.source).toBe('a.m3u8')
})

test('a stream that the scene doesn’t have yet, or a list that can’t be had, is asked for again', async () => {
  await enter([toScene('a', { resource: { hlsDelayUrl: '' } })])
  scenes = [toScene('a', { delayStatus: 1 })]
  say(18, { sceneId: 'a', status: 1 })
  expect(film.value).toBeUndefined()
  await arrive()
  expect(film.value?.source).toBe('a-late.m3u8')

  say(14, { sceneId: 'b' })
  scenes = undefined
  await vi.advanceTimersByTimeAsync(1200)
  await arrive()
  scenes = [toScene('b')]
  await vi.advanceTimersByTimeAsync(3000)
  await arrive()
  expect(film.value?.source).toBe('b.m3u8')
})

test('a room that stands has no player for a picture, and takes over a stream that comes later', async () => {
  const still = toScene('a', { streamType: 5, resource: { hlsUrl: '' } })
  await enter([still], { type: STANDING })
  // Upright, isStill is false, so the picture lacks a stream. enter made the first request with 10
  // tries left; these rounds make those with 9 down to 0, and the last one sets isMissing. The
  // next comes 10 seconds later.
  for (let tries = 0; tries < 10; tries++) {
    expect(isAbsent.value).toBe(false)
    await vi.advanceTimersByTimeAsync(1000)
    await arrive()
  }
  expect(isAbsent.value).toBe(true)
  scenes = [toScene('a')]
  await vi.advanceTimersByTimeAsync(10_000)
  await arrive()
  expect([isAbsent.value, film.value?.source]).toEqual([false, 'a.m3u8'])
})

test('recordings that can’t be had are not there yet, and those that nobody published are none', async () => {
  refuseReviews(500)
  await enter([], { liveState: 3 })
  await vi.advanceTimersByTimeAsync(0)
  expect([isAbsent.value, watched.reviews]).toEqual([true, 'missing'])
  refuseReviews(404)
  // The pause doubles: the second request comes after 1000 ms, the third 2000 ms later. A 404
  // makes the reviews known, yet asking goes on.
  await vi.advanceTimersByTimeAsync(1000)
  expect([isAbsent.value, watched.reviews]).toEqual([false, 'known'])
  publishReviews('whole')
  await vi.advanceTimersByTimeAsync(2000)
  expect(film.value?.source).toBe('whole.mp4')
})

test('a hidden scene is no matter for who watches a recording, nor after the end', async () => {
  publishReviews('morning')
  await enter([toScene('a', { displayState: 0 })])
  expect(isHidden.value).toBe(true)
  chooseReview('morning')
  expect([isHidden.value, film.value?.source]).toEqual([false, 'morning.mp4'])
  chooseReview('')
  expect([isHidden.value, film.value]).toEqual([true, undefined])
  liveStore.liveState = 3
  expect(isHidden.value).toBe(false)
})

test('neither a picture nor a hidden scene misses a stream, even in a locked room', async () => {
  const still = { streamType: 5, resource: { hlsUrl: '' } }
  liveStore.isLocked = true
  await enter([toScene('a', still), toScene('b', { ...still, displayState: 0 })])
  // Forgets the request of enter, so that a further one would show. lacksStream is false for a
  // still, locked or not.
  vi.mocked(getFileData).mockClear()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(getFileData).not.toHaveBeenCalled()
  // beforeEach doesn't reset isLocked, and a locked room has no film for the tests after this one.
  liveStore.isLocked = false
  chooseScene('b')
  expect(watched.isMissing).toBe(false)
})

test('a paused picture stays paused until the producer ends it', async () => {
  await enter([toScene('a'), toScene('b')])
  say(2)
  chooseScene('b')
  expect(isHalted.value).toBe(true)
  say(3)
  expect(isHalted.value).toBe(false)
})

// The film lasts 600 seconds: 1500 % 600 is 300; 100 is still within; 700 is past the end, hence
// undefined; 60 seconds early counts as 0.
test.each([
  ['again and again', 1500, 1, 300],
  ['once, and still on', 100, 0, 100],
  ['once, and over', 700, 0, undefined],
  ['before its time', -60, 0, 0],
])('a film of ten minutes on air %s', async (_how, seconds, videoCirculate, place) => {
  await enter([toScene('a', { streamType: 4, videoDuration: 600_000, videoCirculate })])
  liveStore.liveDetail!.startTime = Date.now() - seconds * 1000
  expect(placeOnAir()).toBe(place)
})
