import { confirm } from 'kit/overlays/confirm'

/**
 * Asks the user before a form with unsaved input is replaced by a record that the platform turns out to have
 * already, e.g. because the user has bound their phone.
 *
 * @param recordName for example "志愿者信息"
 */
export const confirmReplacement = (recordName: string) =>
  confirm(`您已有${recordName}，查看后，已填写的内容不会保存`, {
    confirmText: '查看',
    cancelText: '继续编辑',
  })
