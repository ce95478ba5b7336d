import { recordOf } from 'kit/api/responses'
import { confirm } from 'kit/overlays/confirm'
import { getStorage } from 'kit/utils/storage'
import { getCloseDetail } from '#api/people'

/** Whether the reader may write. Somebody whose account is closed is told so. */
export async function mayWrite() {
  if (!getStorage('isClose')) return true
  const ban = await recordOf(getCloseDetail())
  const message =
    ban?.type === 1
      ? '该账号涉嫌违反平台规定，已被系统临时禁封。待处罚结束，系统会自动恢复账号。'
      : '该账号涉嫌违反平台规定，已被系统永久禁封。'
  await confirm(message, { title: '账号封禁通知', confirmText: '知道了', cancelText: '' })
  return false
}
