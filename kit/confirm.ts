import './popup.css'
import 'vant/es/button/index.css'
import 'vant/es/dialog/index.css'
import 'vant/es/loading/index.css'
import { closeDialog, showConfirmDialog } from 'vant'
import { openOverlay } from './pages/way'

/**
 * Asks before something is done; `false` when the answer is no, or the phone's back.
 *
 * @param work what a yes sets going; the dialog stays for another answer when this gives `false`
 * @param yes what the button says
 */
export const confirm = (
  message: string,
  title = '提示',
  work?: () => Promise<boolean>,
  yes = '确认',
) =>
  new Promise<boolean>((answer) => {
    const closed = openOverlay(() => {
      closeDialog()
      answer(false)
    })
    const settle = (isAgreed: boolean) => () => {
      closed()
      answer(isAgreed)
    }
    const beforeClose = (action: string) => action !== 'confirm' || !work || work()
    const dialog = showConfirmDialog({
      ...{ title, message, beforeClose, confirmButtonText: yes, closeOnPopstate: false },
    })
    dialog.then(settle(true), settle(false))
  })
