import { onScopeDispose, ref, watch } from 'vue'
import { leavePage } from '../frame/windows'
import { operations } from '../host/operations'
import { confirm } from '../overlays/confirm'
import { closeOnBack } from '../pages'
import { syncHistory } from '../pages/navigation'

interface LeaveGuardOptions {
  title?: string
  message?: string
  confirmText?: string
  cancelText?: string
  /**
   * Leaves the page: after the user has confirmed, or at once if nothing is unsaved. By default, goes back
   * one page, or closes the window on its first page.
   */
  onLeave?: () => unknown
}

/**
 * Returns a function that leaves the page by `onLeave`, or by the action that it gets instead. If something is
 * unsaved, the user has to confirm that first.
 */
function createGuard(
  isUnsaved: () => boolean,
  {
    title = '确定离开吗？',
    message = '离开后，已填写的内容不会保存',
    confirmText = '离开',
    cancelText = '继续编辑',
    onLeave = leavePage,
  }: LeaveGuardOptions = {},
) {
  /**
   * `false` after the form has disappeared. That can happen while the dialog is open, e.g. when another user
   * logs in.
   */
  const isMounted = ref(true)
  onScopeDispose(() => {
    isMounted.value = false
  })
  /** While true, the back button opens the dialog instead of leaving the page. */
  const isGuarded = ref(false)
  closeOnBack(isGuarded)
  watch(isUnsaved, updateGuard)
  let isDialogOpen = false
  /** Called when the user confirms the next dialog. */
  let leave = onLeave

  async function updateGuard() {
    await syncHistory() // wait until a closed dialog has removed its history entry
    isGuarded.value = isUnsaved() && !isDialogOpen
  }

  async function openDialog() {
    const leaveNow = leave
    isDialogOpen = true
    const isConfirmed = await confirm(message, {
      title,
      confirmText,
      cancelText,
      isStillValid: () => isMounted.value && isUnsaved(),
    })
    isDialogOpen = false
    if (!isMounted.value) return
    if (isConfirmed) return leaveNow()
    await updateGuard()
  }
  // When `isGuarded` becomes false, its history entry is removed soon after. The dialog must open before
  // that, to take over the entry, so this watcher runs at once (`sync`).
  watch(
    isGuarded,
    (isStillGuarded) => {
      if (!isStillGuarded && isUnsaved()) openDialog()
    },
    { flush: 'sync' },
  )

  return (action = onLeave) => {
    leave = action
    if (isGuarded.value) isGuarded.value = false
    else if (!isUnsaved()) action()
    else if (!isDialogOpen) openDialog() // `updateGuard` has not finished yet
    leave = onLeave // for the phone's back button
  }
}

/**
 * Asks the user for a confirmation before they leave a page with unsaved input, also with the phone's back
 * button.
 *
 * @returns handler for the page's own back button
 *
 * @example
 * const { isDone, submit } = useSubmission()
 * const goBack = useLeaveGuard(() => text.value !== '' && !isDone.value)
 * // <TitleBar title="写评论" :on-back="goBack" />
 */
export function useLeaveGuard(isUnsaved: () => boolean, options?: LeaveGuardOptions) {
  const leave = createGuard(isUnsaved, options)
  return () => leave()
}

/**
 * Like `useLeaveGuard`, for a page that also has a button to close the window.
 *
 * @returns handlers for both buttons
 *
 * @example
 * const { goBack, closeWindow } = useWindowLeaveGuard(() => text.value !== '' && !isDone.value)
 * // <TitleBar show-close :on-back="goBack" :on-close="closeWindow" />
 */
export function useWindowLeaveGuard(isUnsaved: () => boolean) {
  const leave = createGuard(isUnsaved)
  return {
    goBack: () => leave(),
    closeWindow: () => leave(() => operations.closeWindow()),
  }
}

/**
 * Like `useLeaveGuard`, but for a sheet.
 *
 * @param close closes the sheet
 * @returns handler for the sheet's close button and backdrop
 *
 * @example
 * const close = useSheetGuard(
 *   () => isOpen.value && text.value !== '',
 *   () => {
 *     isOpen.value = false
 *   },
 * )
 * // <BottomSheet :show="isOpen" title="写评论" @update:show="close">…</BottomSheet>
 */
export const useSheetGuard = (isUnsaved: () => boolean, close: () => unknown) =>
  useLeaveGuard(isUnsaved, {
    title: '确定关闭吗？',
    message: '关闭后，已填写的内容不会保存',
    confirmText: '关闭',
    onLeave: close,
  })
