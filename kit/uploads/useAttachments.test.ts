/*
 * Checks the upload queue of `useAttachments` with a fake `sendFile`, so no request is made.
 * `rejectFiles` sets which names fail and clears the recorded calls, and `sentFiles` lists the
 * calls since then. As uploads go on after `add` and `retry` return, each test waits for the
 * expected states before it looks at the results.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { useAttachments, type SendFile } from './useAttachments'

// Replaces the real cover, which needs a video that the browser can play and a canvas.
vi.mock('./createVideoCover', () => ({
  createVideoCover: async () => new File(['cover'], 'cover.jpg'),
}))

const sendFile = vi.fn<SendFile<string>>()
const createFile = (name: string) => new File(['content'], name)
/**
 * The effect scope stands in for a component's setup.
 */
const createUploads = (options = {}) => effectScope().run(() => useAttachments(sendFile, options))!

/** The server accepts all files except these. */
function rejectFiles(...names: string[]) {
  // Resolves with the file's name, which is why `uploadedFiles` can be compared with names below.
  sendFile.mockReset().mockImplementation(async ({ name }) => {
    if (names.includes(name)) throw new Error('HTTP 500')
    return name
  })
}
const sentFiles = () => sendFile.mock.calls.map(([{ name }, isVideo]) => `${name} ${isVideo}`)

beforeEach(() => rejectFiles())

test('a video whose cover fails has no uploaded files; a retry uploads both again', async () => {
  const { attachments, add, retry } = createUploads()
  rejectFiles('cover.jpg')
  add([createFile('a.mp4')], true)
  await vi.waitFor(() => expect(attachments.value[0]!.state).toBe('failed'))
  // 'a.mp4' was accepted, but a video without its cover must not count as uploaded.
  expect(attachments.value[0]!.uploadedFiles).toEqual([])

  rejectFiles()
  retry()
  await vi.waitFor(() => expect(attachments.value[0]!.state).toBe('sent'))
  // The video is sent again although it had arrived the first time, and the cover goes as an
  // image: `isVideo` is false.
  expect(sentFiles()).toEqual(['a.mp4 true', 'cover.jpg false'])
  expect(attachments.value[0]!.uploadedFiles).toEqual(['a.mp4', 'cover.jpg'])
})

test('after an error the remaining images wait for a retry, which uploads each of them once', async () => {
  const { attachments, add, retry } = createUploads()
  rejectFiles('2.png')
  add(['1.png', '2.png', '3.png'].map(createFile))
  const states = () => attachments.value.map(({ state }) => state).join(' ')
  // '3.png' fails without being sent, as it comes after the error. Compare `continueOnError`
  // below, where the next image is still sent.
  await vi.waitFor(() => expect(states()).toBe('sent failed failed'))
  rejectFiles()
  retry()
  await vi.waitFor(() => expect(states()).toBe('sent sent sent'))
  // '1.png' is missing here because it had been sent before the retry.
  expect(sentFiles()).toEqual(['2.png false', '3.png false'])
})

test('with `continueOnError`, the remaining images are uploaded after an error', async () => {
  const { attachments, add } = createUploads({ continueOnError: true })
  rejectFiles('1.png')
  add(['1.png', '2.png'].map(createFile))
  const states = () => attachments.value.map(({ state }) => state).join(' ')
  await vi.waitFor(() => expect(states()).toBe('failed sent'))
})

test('removing an image aborts its upload and starts the next one', async () => {
  const { attachments, add, remove } = createUploads()
  // Stays pending until the function handed to `onStart` is called, which is how an abort reaches
  // the sender.
  sendFile.mockImplementationOnce(
    (_file, _isVideo, { onStart }) => new Promise((_, reject) => onStart!(() => reject())),
  )
  add(['1.png', '2.png'].map(createFile))
  // Waits until '1.png' has taken the one-time implementation; otherwise '2.png' could get it and
  // hang.
  await vi.waitFor(() => expect(sendFile).toHaveBeenCalled())
  remove(attachments.value[0]!)
  // The abort rejects like an error, yet '2.png' must be sent without a retry, even though
  // `continueOnError` is not set.
  await vi.waitFor(() => expect(attachments.value.map(({ state }) => state)).toEqual(['sent']))
  expect(attachments.value[0]!.uploadedFiles).toEqual(['2.png'])
})
