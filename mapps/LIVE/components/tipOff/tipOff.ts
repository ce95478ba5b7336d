import { reactive } from 'vue'
import { navigateBack } from 'kit/pages'
import { toast } from 'kit/toast'
import { useAttachments } from 'kit/uploads/attachments'
import { base64ToFile } from 'kit/uploads/base64ToFile'
import { addTipOff } from '#api/reports'
import { checkLogin } from '#checkLogin'
import { isAccepted, useSubmit } from '#components/reports/submit'
import { askLive } from '#start'
import { isOutside } from '#takingPart'

export const KINDS = ['低俗色情', '广告', '虚假新闻', '暴力', '其他']

/** One white point, for those who have no picture. */
const NO_PICTURE =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8/x8AAwMCAO+ip1sAAAAASUVORK5CYII='
const noPicture = () => new File([base64ToFile(NO_PICTURE, 'image/png')], 'none.png')

/** Tells those who watch over lives what is wrong with this one. */
export function useTipOff() {
  const form = reactive({ kinds: [] as string[], reason: '' })
  const pictures = useAttachments(async (file) => file) // they leave with the text, not before it
  const { isBusy, submit } = useSubmit(() => navigateBack(), 1600)

  async function send() {
    const viewer = await checkLogin()
    if (!viewer) return void (isOutside && toast('请在客户端内举报'))
    const { data: live } = await askLive()
    const tipOff = {
      title: live!.title,
      contentId: live!.id,
      type: 5 as const,
      accusationType: form.kinds.join(),
      accusationReason: form.reason,
      userId: viewer.id,
    }
    const [picture] = pictures.attachments.value
    if (await isAccepted(addTipOff(tipOff, picture?.files[0] ?? noPicture()))) return '举报成功'
  }

  const tellOff = () => (form.kinds.length ? submit(send) : toast('请选择举报类型'))

  return { form, pictures, isBusy, submit: tellOff }
}
