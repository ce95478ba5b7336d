import './popup.css'
import 'vant/es/button/index.css'
import 'vant/es/dialog/index.css'
import 'vant/es/loading/index.css'
import { closeDialog, showConfirmDialog } from 'vant'
import { watch } from 'vue'
import { currentStep, openOverlay } from './pages/way'
import { user } from './user'

interface Question {
  title?: string
  /** What the buttons say. An empty `no` leaves only the other one: there is nothing to choose. */
  yes?: string
  no?: string
  /** What a yes sets going; the dialog stays for another answer when this gives `false`. */
  work?: () => Promise<boolean>
  /** Whether it still is a question to ask: otherwise it closes by itself. */
  holds?: () => boolean
}

/**
 * Asks before something is done; `false` when the answer is no, or the phone's back. Who leaves the
 * page leaves the question with it, and what one reader was asked isn't left to the next.
 */
export const confirm = (
  message: string,
  { title = '提示', yes = '确认', no = '取消', work, holds = () => true }: Question = {},
) =>
  new Promise<boolean>((answer) => {
    const settle = (isAgreed: boolean) => () => {
      window.removeEventListener('popstate', follow)
      unwatch()
      closed()
      answer(isAgreed)
    }
    const giveUp = () => {
      closeDialog()
      settle(false)()
    }
    const closed = openOverlay(giveUp)
    const asked = user.value.id
    const isTheirs = () => !asked || user.value.id === asked
    const unwatch = watch(
      () => holds() && isTheirs(),
      (is) => is || giveUp(),
    )
    const { position } = currentStep()
    const follow = () => currentStep().position === position || giveUp()
    window.addEventListener('popstate', follow)
    const beforeClose = (action: string) => action !== 'confirm' || !work || work()
    const dialog = showConfirmDialog({
      ...{ title, message, beforeClose, closeOnPopstate: false },
      ...{ zIndex: 10_001 }, // above the sheet in which comments are typed
      ...{ confirmButtonText: yes, cancelButtonText: no, showCancelButton: !!no },
    })
    dialog.then(settle(true), settle(false))
  })
