import { getCookie } from 'kit/cloud/cookies'
import { promisify, withHostTimeout } from 'kit/host'
import { base64ToFile } from 'kit/uploads/base64ToFile'
import { getStorage, setStorage } from 'kit/utils/storage'
import { getWxRecordingFile } from '#api/comments'
import { globalData, isInWeChat } from '#globalData'
import { qv } from '#host'
import { askWeChat } from './askWeChat'
import { ossUploadFile } from './upload'

/** Puts what was recorded where everybody can get it, and gives its address. */
type Upload = () => Promise<string>

interface Recorder {
  /** Tells whether the phone records now. `onEnd` runs when it stops by itself. */
  start: (onEnd: () => void) => Promise<boolean>
  stop: () => Promise<Upload>
  cancel: () => void
}

const host: Recorder = {
  async start() {
    qv.startRecord()
    return true
  },
  async stop() {
    const { data } = await withHostTimeout(
      promisify<{ data: string }>((success) => qv.stopRecord({ success })),
    )
    const file = base64ToFile(data, 'audio/mpeg')
    return () => ossUploadFile(file, 'mp3', 2)
  },
  cancel: () => qv.stopRecord(),
}

const after = (time: number) => new Promise<void>((over) => setTimeout(over, time))

/** WeChat has asked in this browser whether the page may record. */
const ALLOWED = 'wxAllowRecord'

/** A recording that WeChat has ended. */
let ended = ''

async function uploadVoice(localId: string) {
  const uploaded = await askWeChat<{ serverId: string }>((wx, options) =>
    wx.uploadVoice({ localId, isShowProgressTips: 1, ...options }),
  )
  if (!uploaded) throw new Error('WeChat keeps the voice')
  await after(500) // WeChat needs a moment before it hands the voice on
  const query = { mediaId: uploaded.serverId, siteId: globalData.siteId }
  const [answer, error] = await getWxRecordingFile(query, getCookie('wxToken') ?? '')
  if (!answer?.obj?.url) throw error ?? new Error('No voice')
  return answer.obj.url
}

const inWeChat: Recorder = {
  async start(onEnd) {
    ended = ''
    const isRecording = await askWeChat((wx, options) => wx.startRecord(options))
    if (!isRecording) return false
    if (!getStorage(ALLOWED)) {
      setStorage(ALLOWED, true)
      this.cancel() // the finger has left the button to answer
      return false
    }
    void askWeChat((wx) =>
      wx.onVoiceRecordEnd({
        complete({ localId }) {
          ended = localId
          onEnd()
        },
      }),
    )
    return true
  },
  async stop() {
    await after(200)
    const askVoice = () => askWeChat<{ localId: string }>((wx, options) => wx.stopRecord(options))
    const localId = ended || (await askVoice())?.localId
    if (!localId) throw new Error('WeChat has no recording')
    return () => uploadVoice(localId)
  },
  cancel: () => {
    askWeChat((wx, options) => wx.stopRecord(options))
  },
}

export const recorder = isInWeChat() ? inWeChat : host
