import { onScopeDispose, ref, watch } from 'vue'
import { confirm } from '../confirm'
import { closeOnBack } from '../pages'
import { settle } from '../pages/way'
import { leave as leavePage } from '../windows'

interface Question {
  title?: string
  message?: string
  yes?: string
  no?: string
  /** What happens then, if not that the page is left. */
  leave?: () => unknown
}

/** Asks before what was written is lost, also by the phone's back. Gives what the page's arrow does. */
export function useLeaving(
  isUnsaved: () => boolean,
  {
    title = '确定离开吗？',
    message = '离开后，已填写的内容不会保存',
    yes = '离开',
    no = '继续编辑',
    leave = leavePage,
  }: Question = {},
) {
  /** What was written goes with its form, as when somebody else logs in; so does the question. */
  const isHere = ref(true)
  onScopeDispose(() => (isHere.value = false))
  /** Stands before the way back while there is something to lose. */
  const isGuarded = ref(false)
  closeOnBack(isGuarded)
  watch(isUnsaved, guard)
  let isAsking = false

  /** A question that has just been answered first takes a step back of its own. */
  async function guard() {
    await settle()
    isGuarded.value = isUnsaved() && !isAsking
  }

  async function ask() {
    isAsking = true
    const holds = () => isHere.value && isUnsaved()
    const isSure = await confirm(message, { title, yes, no, holds })
    isAsking = false
    if (!isHere.value) return
    if (isSure) return leave()
    await guard()
  }
  // The question takes the guard's place in the window's history at once.
  watch(isGuarded, (is) => is || !isUnsaved() || ask(), { flush: 'sync' })

  return () => {
    if (isGuarded.value) isGuarded.value = false
    else if (!isUnsaved()) leave()
    else if (!isAsking) ask() // the guard isn't back yet
  }
}

/** The same for a sheet over the page. Gives what its cross and a tap beside it do. */
export const useClosing = (isUnsaved: () => boolean, close: () => unknown) =>
  useLeaving(isUnsaved, {
    title: '确定关闭吗？',
    message: '关闭后，已填写的内容不会保存',
    yes: '关闭',
    leave: close,
  })
