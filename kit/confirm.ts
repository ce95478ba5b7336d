import './popup.css'
import 'vant/es/button/index.css'
import 'vant/es/dialog/index.css'
import 'vant/es/loading/index.css'
import { closeDialog, showConfirmDialog } from 'vant'
import { openOverlay } from './pages/way'

interface Question {
  title?: string
  /** What the buttons say. */
  yes?: string
  no?: string
  /** What a yes sets going; the dialog stays for another answer when this gives `false`. */
  work?: () => Promise<boolean>
}

/** Asks before something is done; `false` when the answer is no, or the phone's back. */
export const confirm = (
  message: string,
  { title = '提示', yes = '确认', no = '取消', work }: Question = {},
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
      ...{ title, message, beforeClose, closeOnPopstate: false },
      ...{ confirmButtonText: yes, cancelButtonText: no },
    })
    dialog.then(settle(true), settle(false))
  })
