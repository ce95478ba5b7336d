/*
 * Runs the WeChat recorder against a fake WeChat through three recordings in a row. They share one
 * module and one counter of stops, so their order matters: the first uses up the question for
 * leave, the second is stopped by the viewer, the third by WeChat.
 */
import { expect, test, vi } from 'vitest'

/** WeChat, which stops a recording by itself when `end` is called. */
const { wx, weChat } = vi.hoisted(() => {
  // `end` holds the callback that the recorder registers; `stopped` numbers the voices.
  const weChat = { end: (_: object) => {}, stopped: 0 }
  const wx = {
    startRecord: ({ success }: { success: (answer: object) => void }) => success({}),
    stopRecord({ success }: { success: (answer: object) => void }) {
      weChat.stopped++
      success({ localId: `voice-${weChat.stopped}` })
    },
    onVoiceRecordEnd: ({ complete }: { complete: () => void }) => {
      weChat.end = complete
    },
    uploadVoice: ({ localId, success }: { localId: string; success: (answer: object) => void }) =>
      success({ serverId: `server-${localId}` }),
  }
  // Must be in place before the recorder is imported, because that picks its implementation once,
  // while loading. Hence also the import inside the test.
  Object.defineProperty(navigator, 'userAgent', { value: 'MicroMessenger/8' })
  return { wx, weChat }
})
vi.mock('#weChat', () => ({ weChatReady: async () => wx }))
vi.mock('#api/comments', () => ({
  getWxRecordingFile: async ({ mediaId }: { mediaId: string }) => [{ obj: { url: mediaId } }],
}))

test('WeChat’s first recording only asks for leave; one that it ends itself is sent, too', async () => {
  const { recorder } = await import('./recorder')
  const onEnd = vi.fn()
  expect(await recorder.start(onEnd)).toBe(false)
  // `start` doesn't wait for its own cancelling, so the stop may come a little later.
  await vi.waitFor(() => expect(weChat.stopped).toBe(1))

  expect(await recorder.start(onEnd)).toBe(true)
  expect(await (await recorder.stop())()).toBe('server-voice-2')

  expect(await recorder.start(onEnd)).toBe(true)
  await vi.waitFor(() => weChat.end({ localId: 'whole' }))
  expect(onEnd).toHaveBeenCalledTimes(1)
  // The id from `end` is used without another `stopRecord`; otherwise this would be
  // `server-voice-3`.
  expect(await (await recorder.stop())()).toBe('server-whole')
})
