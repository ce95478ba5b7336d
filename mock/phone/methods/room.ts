import { make } from '../dom'
import { frameOf, type Page } from '../pages'
import { closeSheet, empty, sheet, show, titled, toast } from '../screens'
import { showFilm } from '../screens/film'
import { openNative } from '../screens/native'
import type { Card } from '../screens/share'
import { setBar, setShared } from '../screens/web'
import { recordSilence } from '../sound'
import { edition } from '../state'
import type { Methods } from './index'

/** When the recording began that is going on. */
let recording = 0

/** The longest that the phone records. */
const LIMIT = 60

interface MiniApp {
  type: number
  code: string
  miniprogramType: number
  path: string
}

/** The host app's own field for a comment. Whoever closes it has written nothing. */
const writeComment = (text: string) =>
  new Promise<{ text?: string }>((done) => {
    const field = make('textarea', { value: text, rows: 4, ariaLabel: '评论' })
    const send = make('button', { className: 'primary' }, '发送')
    const panel = sheet('评论', field, send)
    send.onclick = () => {
      done({ text: field.value })
      closeSheet(panel)
    }
    panel.addEventListener('close', () => done({}))
    field.focus()
  })

/** Pays out a red packet, as the mini program does that redeems its code. */
async function cashOut(ticket: string) {
  const answer = await fetch(`${edition().subDomain}/native/cashOut`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ ticket }),
  })
  const { amount, msg } = await answer.json()
  const text = amount ? `${amount} 元已存入微信零钱` : msg
  show(titled({ title: '红包提现' }, empty('app', text)))
}

/** What live rooms ask of the host app. */
export default {
  startRecord() {
    recording = Date.now()
    return {}
  },
  stopRecord() {
    if (!recording) throw new Error('没有在录音')
    const seconds = Math.min((Date.now() - recording) / 1000, LIMIT)
    recording = 0
    return { data: recordSilence(seconds) }
  },
  showCommentInput: ({ text = '' }: { text?: string }) => writeComment(text),
  showVideoPlayer: showFilm,
  /** Remembers when to remind of a live. */
  orderLive({ id, order }: { id: unknown; order: boolean }) {
    if (!id || typeof order !== 'boolean') throw new Error('缺少 id 或 order')
    toast(order ? '开播前会提醒您' : '不再提醒')
  },
  openMiniApp({ type, code, path }: MiniApp) {
    if (type !== 2 || !code) throw new Error('不是微信小程序')
    const ticket = /[?&]exchangeCode=([^&]+)/.exec(path)?.[1]
    if (ticket) {
      cashOut(decodeURIComponent(ticket))
      return
    }
    openNative('微信小程序', `${code}\n${path}`)
  },
  hideNativeNavigation: ({ isShow }: { isShow: boolean }, page: Page) =>
    setBar(frameOf(page), isShow),
  showShareButton: ({ isShow }: { isShow: boolean }, page: Page) =>
    frameOf(page).toggleAttribute('data-shares', isShow),
  updateAppMessageShareData: (card: Card, page: Page) => setShared(frameOf(page), card),
  setWebViewBackgroundColor({ backgroundColor }: { backgroundColor: string }, page: Page) {
    frameOf(page).style.background = backgroundColor
  },
  /** The page has read what it shows first. */
  loadingFinished() {},
} satisfies Methods
