import { createElement } from '../dom'
import { frameOf, type Page } from '../pages'
import {
  closeSheet,
  createEmptyState,
  createScreen,
  openScreen,
  openSheet,
  showToast,
} from '../screens'
import { showEmbeddedPlayer } from '../screens/embeddedPlayer'
import { openPlaceholder } from '../screens/placeholder'
import type { ShareCard } from '../screens/shareSheet'
import { setShareCard, setTitleBar } from '../screens/webView'
import { createSilentRecording } from '../silentRecording'
import { getEdition } from '../state'
import type { HostMethods } from './index'

/** Start time of the current recording, or 0. */
let recordingStart = 0

const MAX_RECORDING_SECONDS = 60

interface MiniProgram {
  type: number
  code: string
  miniprogramType: number
  path: string
}

/** Lets the user write a comment. Returns its `text`, or `{}` if the user closes the sheet. */
const writeComment = (initialText: string) =>
  new Promise<{ text?: string }>((resolve) => {
    const field = createElement('textarea', { value: initialText, rows: 4, ariaLabel: '评论' })
    const sendButton = createElement('button', { className: 'primary' }, '发送')
    const sheet = openSheet('评论', field, sendButton)
    sendButton.onclick = () => {
      resolve({ text: field.value })
      closeSheet(sheet)
    }
    sheet.addEventListener('close', () => resolve({}))
    field.focus()
  })

/**
 * Pays out the money in a red packet. Replaces the WeChat mini program that pages open for this.
 *
 * @param ticket code that the page received when the user opened the red packet
 */
async function cashOutPrize(ticket: string) {
  const response = await fetch(`${getEdition().serverUrl}/native/cashOut`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ ticket }),
  })
  const { amount, msg } = await response.json()
  const text = amount ? `${amount} 元已存入微信零钱` : msg
  openScreen(createScreen({ title: '红包提现' }, createEmptyState('app', text)))
}

/** Methods of the host app that the mini-app `LIVE` calls. */
export default {
  startRecord() {
    recordingStart = Date.now()
    return {}
  },
  stopRecord() {
    if (!recordingStart) throw new Error('没有在录音')
    const seconds = Math.min((Date.now() - recordingStart) / 1000, MAX_RECORDING_SECONDS)
    recordingStart = 0
    return { data: createSilentRecording(seconds) }
  },
  showCommentInput: ({ text = '' }: { text?: string }) => writeComment(text),
  showVideoPlayer: showEmbeddedPlayer,
  /** Turns the reminder for the start of a live stream on or off. The mock host only shows a message. */
  orderLive({ id, order }: { id: unknown; order: boolean }) {
    if (!id || typeof order !== 'boolean') throw new Error('缺少 id 或 order')
    showToast(order ? '开播前会提醒您' : '不再提醒')
  },
  openMiniApp({ type, code, path }: MiniProgram) {
    if (type !== 2 || !code) throw new Error('不是微信小程序')
    const ticket = /[?&]exchangeCode=([^&]+)/.exec(path)?.[1]
    if (ticket) {
      void cashOutPrize(decodeURIComponent(ticket))
      return
    }
    openPlaceholder('微信小程序', `${code}\n${path}`)
  },
  /** Despite its name, this method shows the title bar if `isShow` is true, and hides it otherwise. */
  hideNativeNavigation: ({ isShow }: { isShow: boolean }, page: Page) =>
    setTitleBar(frameOf(page), isShow),
  showShareButton: ({ isShow }: { isShow: boolean }, page: Page) =>
    frameOf(page).toggleAttribute('data-shares', isShow),
  updateAppMessageShareData: (card: ShareCard, page: Page) => setShareCard(frameOf(page), card),
  setWebViewBackgroundColor({ backgroundColor }: { backgroundColor: string }, page: Page) {
    frameOf(page).style.background = backgroundColor
  },
  /** Pages call this method when their first data is loaded. */
  loadingFinished() {},
} satisfies HostMethods
