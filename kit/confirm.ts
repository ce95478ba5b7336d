import 'kit/popup.css'
import 'vant/es/button/index.css'
import 'vant/es/dialog/index.css'
import { showConfirmDialog } from 'vant'

/** Asks before something is done; `false` when the answer is no. */
export const confirm = (message: string) =>
  showConfirmDialog({ title: '提示', message }).then(
    () => true,
    () => false,
  )
