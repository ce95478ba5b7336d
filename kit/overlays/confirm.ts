import './popup.css'
import 'vant/es/button/index.css'
import 'vant/es/dialog/index.css'
import 'vant/es/loading/index.css'
import { closeDialog, showConfirmDialog, type DialogOptions } from 'vant'
import { watch } from 'vue'
import { getCurrentEntry, registerOverlay } from '../pages/navigation'
import { user } from '../user'

/** Above the comment sheet. */
const Z_INDEX = 10_001

interface ConfirmOptions {
  title?: string
  confirmText?: string
  /** '' hides the cancel button. */
  cancelText?: string
  /** Runs on confirm, while the button shows a spinner. Return `false` to keep the dialog open. */
  onConfirm?: () => Promise<boolean>
  /** Reactive getter. The dialog is cancelled as soon as it returns `false`. */
  isStillValid?: () => boolean
}

/**
 * Asks the user to confirm something. Returns `false` if they cancel or go back, if the page is left,
 * or if the logged-in user changes.
 *
 * @example
 * if (await confirm('确定退出登录吗？', { confirmText: '退出' })) logOut()
 */
export const confirm = (
  message: string,
  {
    title = '提示',
    confirmText = '确认',
    cancelText = '取消',
    onConfirm,
    isStillValid = () => true,
  }: ConfirmOptions = {},
) =>
  new Promise<boolean>((resolve) => {
    function settle(isConfirmed: boolean) {
      window.removeEventListener('popstate', cancelIfPageLeft)
      unwatch()
      removeOverlay()
      resolve(isConfirmed)
    }
    function cancel() {
      closeDialog()
      settle(false)
    }
    const removeOverlay = registerOverlay(cancel, { zIndex: Z_INDEX })
    const userId = user.value.id
    const isSameUser = () => !userId || user.value.id === userId
    const unwatch = watch(
      () => isStillValid() && isSameUser(),
      (isValid) => {
        if (!isValid) cancel()
      },
    )
    const { pageIndex } = getCurrentEntry()
    function cancelIfPageLeft() {
      if (getCurrentEntry().pageIndex !== pageIndex) cancel()
    }
    window.addEventListener('popstate', cancelIfPageLeft)
    const options: DialogOptions & { zIndex: number } = {
      title,
      message,
      beforeClose: (action) => action !== 'confirm' || !onConfirm || onConfirm(),
      closeOnPopstate: false,
      zIndex: Z_INDEX,
      confirmButtonText: confirmText,
      cancelButtonText: cancelText,
      showCancelButton: !!cancelText,
    }
    showConfirmDialog(options).then(
      () => settle(true),
      () => settle(false),
    )
  })
