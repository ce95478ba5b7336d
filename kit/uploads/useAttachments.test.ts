import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { useAttachments, type SendFile } from './useAttachments'

vi.mock('./videoCover', () => ({ drawCover: async () => new File(['cover'], 'cover.jpg') }))

const send = vi.fn<SendFile<string>>()
const file = (name: string) => new File(['content'], name)
const start = (options = {}) => effectScope().run(() => useAttachments(send, options))!

/** The server takes everything but the named files. */
function refuse(...names: string[]) {
  send.mockReset().mockImplementation(async ({ name }) => {
    if (names.includes(name)) throw new Error('HTTP 500')
    return name
  })
}
const sent = () => send.mock.calls.map(([{ name }, isFilm]) => `${name} ${isFilm}`)

beforeEach(() => refuse())

test('a video whose cover fails leaves no record, and another try sends both again', async () => {
  const { attachments, add, retry } = start()
  refuse('cover.jpg')
  add([file('a.mp4')], true)
  await vi.waitFor(() => expect(attachments.value[0]!.state).toBe('failed'))
  expect(attachments.value[0]!.kept).toEqual([])

  refuse()
  retry()
  await vi.waitFor(() => expect(attachments.value[0]!.state).toBe('sent'))
  expect(sent()).toEqual(['a.mp4 true', 'cover.jpg false'])
  expect(attachments.value[0]!.kept).toEqual(['a.mp4', 'cover.jpg'])
})

test('after a failure the rest waits for another try, and none is sent twice', async () => {
  const { attachments, add, retry } = start()
  refuse('2.png')
  add(['1.png', '2.png', '3.png'].map(file))
  const states = () => attachments.value.map(({ state }) => state).join(' ')
  await vi.waitFor(() => expect(states()).toBe('sent failed failed'))
  refuse()
  retry()
  await vi.waitFor(() => expect(states()).toBe('sent sent sent'))
  expect(sent()).toEqual(['2.png false', '3.png false'])
})

test('where each counts by itself, one that fails holds no other back', async () => {
  const { attachments, add } = start({ goesOn: true })
  refuse('1.png')
  add(['1.png', '2.png'].map(file))
  const states = () => attachments.value.map(({ state }) => state).join(' ')
  await vi.waitFor(() => expect(states()).toBe('failed sent'))
})

test('removing one that is under way ends it and lets the next go', async () => {
  const { attachments, add, remove } = start()
  send.mockImplementationOnce(
    (_file, _isFilm, { onStart }) => new Promise((_, failed) => onStart!(() => failed())),
  )
  add(['1.png', '2.png'].map(file))
  await vi.waitFor(() => expect(send).toHaveBeenCalled())
  remove(attachments.value[0]!)
  await vi.waitFor(() => expect(attachments.value.map(({ state }) => state)).toEqual(['sent']))
  expect(attachments.value[0]!.kept).toEqual(['2.png'])
})
