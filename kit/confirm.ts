import './popup.css'
import 'vant/es/button/index.css'
import 'vant/es/dialog/index.css'
import { closeDialog, showConfirmDialog } from 'vant'
import { openOverlay } from './pages/way'

/** Asks before something is done; `false` when the answer is no, or the phone's back. */
export const confirm = (message: string, title = '提示') =>
  new Promise<boolean>((answer) => {
    const closed = openOverlay(() => {
      closeDialog()
      answer(false)
    })
    const settle = (isAgreed: boolean) => () => {
      closed()
      answer(isAgreed)
    }
    const dialog = showConfirmDialog({ title, message, closeOnPopstate: false })
    dialog.then(settle(true), settle(false))
  })
