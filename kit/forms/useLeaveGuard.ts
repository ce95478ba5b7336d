import { onScopeDispose, ref, watch } from 'vue'
import { leavePage } from '../frame/windows'
import { confirm } from '../overlays/confirm'
import { closeOnBack } from '../pages'
import { syncHistory } from '../pages/navigation'

interface LeaveGuardOptions {
  title?: string
  message?: string
  confirmText?: string
  cancelText?: string
  /** Runs when the user confirms. By default, leaves the page. */
  onLeave?: () => unknown
}

/**
 * Warns before unsaved input is lost, also on the phone's back button.
 *
 * @returns handler for the page's own back button
 */
export function useLeaveGuard(
  isUnsaved: () => boolean,
  {
    title = '确定离开吗？',
    message = '离开后，已填写的内容不会保存',
    confirmText = '离开',
    cancelText = '继续编辑',
    onLeave = leavePage,
  }: LeaveGuardOptions = {},
) {
  /** The form can disappear while the dialog is open, e.g. when another user logs in. */
  const isMounted = ref(true)
  onScopeDispose(() => {
    isMounted.value = false
  })
  /** While true, the back button opens the dialog instead of leaving the page. */
  const isGuarded = ref(false)
  closeOnBack(isGuarded)
  watch(isUnsaved, updateGuard)
  let isDialogOpen = false

  async function updateGuard() {
    await syncHistory() // closing the dialog goes back one history entry itself
    isGuarded.value = isUnsaved() && !isDialogOpen
  }

  async function openDialog() {
    isDialogOpen = true
    const isConfirmed = await confirm(message, {
      title,
      confirmText,
      cancelText,
      isStillValid: () => isMounted.value && isUnsaved(),
    })
    isDialogOpen = false
    if (!isMounted.value) return
    if (isConfirmed) return onLeave()
    await updateGuard()
  }
  // Synchronous, so that the dialog takes over the guard's history entry.
  watch(
    isGuarded,
    (is) => {
      if (!is && isUnsaved()) openDialog()
    },
    { flush: 'sync' },
  )

  return () => {
    if (isGuarded.value) isGuarded.value = false
    else if (!isUnsaved()) onLeave()
    else if (!isDialogOpen) openDialog() // `updateGuard` is still waiting
  }
}

/**
 * Like `useLeaveGuard`, for a sheet.
 *
 * @returns handler for its close button and backdrop
 */
export const useSheetGuard = (isUnsaved: () => boolean, close: () => unknown) =>
  useLeaveGuard(isUnsaved, {
    title: '确定关闭吗？',
    message: '关闭后，已填写的内容不会保存',
    confirmText: '关闭',
    onLeave: close,
  })
