/*
 * Runs `useAttachments` against a fake upload to check its queue: what happens to the rest after a
 * failure, a retry or a removal. `refuse` decides which names fail and starts a new record of
 * calls, which `sent` turns into text. Sending runs in the background after `add` and `retry`, so
 * the tests poll the states until they settle.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { useAttachments } from './attachments'

/**
 * `vi.mock` is moved above the imports, so its factory can only use a variable that is hoisted as
 * well.
 */
const upload = vi.hoisted(() => vi.fn())
vi.mock('./uploadFile', () => ({
  FileType: { PICTURE: 0, VIDEO: 1 },
  toSignedForm: async (file: File | Blob, fileType: number) => ({
    name: file instanceof File ? file.name : 'cover',
    fileType,
  }),
  uploadFile: upload,
}))
vi.mock('./drawCover', () => ({ drawCover: async () => new Blob(['cover']) }))

const file = (name: string) => new File(['content'], name)
/**
 * The scope gives `onScopeDispose` something to attach to outside a component.
 */
const start = () => effectScope().run(useAttachments)!

/** The server takes everything but the named files. */
function refuse(...names: string[]) {
  // The reset also forgets earlier calls: after a second `refuse`, `sent` lists just the retry.
  upload.mockReset().mockImplementation(async ({ name }: { name: string }) => {
    if (names.includes(name)) throw new Error('HTTP 500')
    return { annexId: name, path: '' }
  })
}
const sent = () => upload.mock.calls.map(([{ name, fileType }]) => `${name} ${fileType}`)

beforeEach(() => refuse())

test('a video whose cover fails leaves no record, and another try sends both again', async () => {
  const { attachments, add, retry } = start()
  refuse('cover')
  add([file('a.mp4')], true)
  await vi.waitFor(() => expect(attachments.value[0]!.state).toBe('failed'))
  expect(attachments.value[0]!.records).toEqual([])

  refuse()
  retry()
  await vi.waitFor(() => expect(attachments.value[0]!.state).toBe('sent'))
  // There is one cover, not two: the retry finds `preview` set and reuses the cover already in
  // `files`.
  expect(sent()).toEqual(['a.mp4 1', 'cover 0'])
  expect(attachments.value[0]!.records.map(({ annexId }) => annexId)).toEqual(['a.mp4', 'cover'])
})

test('after a failure the rest waits for another try, and none is sent twice', async () => {
  const { attachments, add, retry } = start()
  refuse('2.png')
  add(['1.png', '2.png', '3.png'].map(file))
  const states = () => attachments.value.map(({ state }) => state).join(' ')
  // '3.png' was never uploaded. It is marked as failed together with '2.png' so that `retry` picks
  // up both.
  await vi.waitFor(() => expect(states()).toBe('sent failed failed'))
  refuse()
  retry()
  await vi.waitFor(() => expect(states()).toBe('sent sent sent'))
  expect(sent()).toEqual(['2.png 0', '3.png 0'])
})

test('removing one that is under way ends it and lets the next go', async () => {
  const { attachments, add, remove } = start()
  // Aborting a request that was never opened fires no event, so the spy itself has to make the
  // upload fail.
  upload.mockImplementationOnce(
    (_form, request: XMLHttpRequest) =>
      new Promise((_, failed) => vi.spyOn(request, 'abort').mockImplementation(() => failed())),
  )
  add(['1.png', '2.png'].map(file))
  // Removed any earlier, '1.png' would have no request to abort, and '2.png' would get the upload
  // that never ends.
  await vi.waitFor(() => expect(upload).toHaveBeenCalled())
  remove(attachments.value[0]!)
  await vi.waitFor(() => expect(attachments.value.map(({ state }) => state)).toEqual(['sent']))
  expect(attachments.value[0]!.records[0]!.annexId).toBe('2.png')
})
