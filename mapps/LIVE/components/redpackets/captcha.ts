import { loadScript } from 'kit/host/loadScript'
import { registerOverlay } from 'kit/pages/navigation'
import { VelmorClient } from 'kit/signing'
import { toast } from 'kit/ui/toast'
import { user } from 'kit/user'
import { getStorage, removeStorage, setStorage } from 'kit/utils/storage'
import './captcha.css'

interface Captcha {
  headers?: Record<string, string>
  start(): void
  reload(): void
  remove(): void
}

/** What the captcha service's script offers. */
type CreateCaptcha = (options: {
  /** Selector of the element that it draws itself into. */
  host: string
  challenge: string
  check: string
  onPassed: (answer: { code: number; data: { captchaSid: string } }, captcha: Captcha) => void
  onFailed: (captcha: Captcha) => void
  onRefresh: (captcha: Captcha) => void
  onClose: (captcha: Captcha) => void
}) => Captcha | Promise<Captcha>

const PASSED = 'captchaSidInfo'
/** Milliseconds for which a captcha counts that was passed. */
const VALID = 30_000
/** Milliseconds until another one comes after a failure, which may be the network's. */
const PAUSE = 500

interface Passed {
  id: string
  timestamp: number
  userId: string
}

/** Who was refused a moment ago need not do it again: the id of what they did. */
export function readPassed() {
  const { id, timestamp, userId } = Object(getStorage<Passed>(PASSED)) as Partial<Passed>
  if (!id || userId !== (user.value.id ?? '')) return
  if (Date.now() - timestamp! <= VALID) return id
  removeStorage(PASSED)
}

/** To be called when what the captcha stood before was done: the next time asks anew. */
export const forgetSliderCheck = () => removeStorage(PASSED)

async function loadService() {
  const platform = import.meta.env.VITE_LIVE_SERVER
  await loadScript(`${platform}/h5/tac/captcha.js`, [new URL(platform).origin])
  return (window as unknown as { createCaptcha: CreateCaptcha }).createCaptcha
}

function cover() {
  const box = document.createElement('div')
  box.className = 'captcha-cover'
  box.innerHTML =
    '<div id="captcha-box"><p role="status">请稍等...</p></div>' +
    '<button type="button" aria-label="关闭">✕</button>'
  document.body.append(box)
  return box
}

/**
 * Has the viewer push a slider into its place, as no program does. Gives the id by which the server
 * knows that it was done, or nothing when the viewer gives up.
 */
export async function doSliderCheck(type = 'SLIDER'): Promise<string | undefined> {
  const passed = readPassed()
  if (passed) return passed

  const box = cover()
  let captcha: Captcha | undefined
  let closed = () => {}
  const outcome = new Promise<string | undefined>((settle) => {
    const giveUp = () => settle(undefined)
    closed = registerOverlay(giveUp, { zIndex: 99_998 }) // as in captcha.css
    box.querySelector('button')!.onclick = giveUp

    async function start() {
      const [create, { clientSign }] = await Promise.all([
        loadService(),
        VelmorClient.useState({ awaitUser: false }),
      ])
      if (!box.isConnected) return // given up meanwhile
      const base = `${clientSign.subDomain.replace(/\/+$/, '')}/captcha`
      captcha = await create({
        host: '#captcha-box',
        challenge: `${base}/gen?type=${encodeURIComponent(type)}`,
        check: `${base}/check`,
        onPassed({ code, data: { captchaSid: id } }) {
          if (code === 200) {
            setStorage(PASSED, { id, timestamp: Date.now(), userId: user.value.id ?? '' })
          }
          settle(id)
        },
        onFailed: (current) => setTimeout(() => box.isConnected && current.reload(), PAUSE),
        onRefresh: (current) => current.reload(),
        onClose: giveUp,
      })
      if (captcha.headers) captcha.headers['X-Requested-With'] = 'XMLHttpRequest'
      captcha.start()
    }
    start().catch(() => {
      toast('验证码加载失败，请稍后重试')
      giveUp()
    })
  })

  const id = await outcome
  captcha?.remove()
  box.remove()
  closed()
  return id
}
