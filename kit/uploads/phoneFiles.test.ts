/*
 * Checks two promises with fake host callbacks: a picker's result counts only while that picker is
 * the latest, and an upload's result depends on the server's answer.
 */
import { expect, test, vi } from 'vitest'
import type { QvBridge } from '../host'
import { pickPhoneVideo, pickPhoneImages, uploadViaHost } from './phoneFiles'

test('images that the host returns late are ignored if the user has opened the video picker since', async () => {
  // Keeps each picker's callback so that the test decides when the host answers.
  const callbacks: Record<string, (selection: object) => void> = {}
  const createPicker =
    (name: string) =>
    ({ success }: { success: (selection: object) => void }) => {
      callbacks[name] = success
    }
  const qv = { chooseImage: createPicker('images'), chooseVideo: createPicker('video') }
  const onImages = vi.fn()
  pickPhoneImages(qv as unknown as QvBridge, 9).then(onImages)
  const video = pickPhoneVideo(qv as unknown as QvBridge)

  // The image picker has number 1 but the count is already 2, so this result is dropped and its
  // promise stays pending.
  callbacks.images!({ list: [{ path: '1.jpg' }] })
  callbacks.video!({ path: 'a.mp4' })
  expect(await video).toEqual({ path: 'a.mp4' })
  expect(onImages).not.toHaveBeenCalled()
})

// `undefined` matters because `uploadViaHost` also gets it when an upload is aborted.
test.each([[undefined], [{ status: '500', msg: '文件过大' }]])(
  'an upload only succeeds if the server says so, not with the response %j',
  async (response) => {
    await expect(uploadViaHost((success) => success(response), false)).rejects.toBeInstanceOf(
      Object,
    )
    const accepted = { status: '200', url: '1.jpg' }
    expect(await uploadViaHost((success) => success(accepted), false)).toBe(accepted)
  },
)
