/*
 * Holds a viewer's report on the current live and sends it as one request, text and picture
 * together. tellOff checks the form and hands send to the submission, with identify to find the
 * sender. send then asks for the live's title and id and passes everything to addTipOff.
 */
import { computed, reactive } from 'vue'
import { useValidation } from 'kit/forms/useValidation'
import { NETWORK_ERROR } from 'kit/http/errorMessages'
import { errorResult } from 'kit/submission/deliver'
import { useSubmission } from 'kit/submission/useSubmission'
import { base64ToFile } from 'kit/uploads/base64ToFile'
import { useAttachments } from 'kit/uploads/useAttachments'
import { addTipOff } from '#api/reports'
import { checkLogin } from '#checkLogin'
import { isInApp } from '#globalData'
import { askLive } from '#start'

export const KINDS = ['低俗色情', '广告', '虚假新闻', '暴力', '其他']

/** One white point, for those who have no picture. */
const NO_PICTURE =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8/x8AAwMCAO+ip1sAAAAASUVORK5CYII='
/**
 * Wrapping the decoded picture in a new File gives it the name none.png.
 */
const noPicture = () => new File([base64ToFile(NO_PICTURE, 'image/png')], 'none.png')

async function identify() {
  const viewer = await checkLogin()
  // Inside the app a missing viewer is passed on as it is; elsewhere it ends here.
  if (!viewer && !isInApp()) throw new Error('Only the app knows its viewers')
  return viewer
}

/** Tells those who watch over lives what is wrong with this one. */
export function useTipOff() {
  const form = reactive({ kinds: [] as string[], reason: '' })
  const { errorMessages, validate } = useValidation(form, { kinds: '请选择举报类型' })
  const pictures = useAttachments(async (file) => file) // they leave with the text, not before it
  const { isSubmitting, isDone, submit } = useSubmission({ leaveDelay: 1600, getSender: identify })
  // Once the report is done nothing counts as unsaved, though nothing here empties the form.
  const isUnsaved = computed(() => {
    const isEmpty = !form.kinds.length && !form.reason && !pictures.attachments.value.length
    return !isDone.value && !isEmpty
  })

  async function send({ id: userId }: { id: string }) {
    // A rejected request and an answer without data both end as the NETWORK_ERROR result, so send
    // throws for neither.
    const known = await askLive().catch(() => undefined)
    if (!known?.data) return errorResult(NETWORK_ERROR)
    const { title, id: contentId } = known.data
    // Just the first file of the first attachment goes along.
    const [picture] = pictures.attachments.value
    return addTipOff(
      {
        title,
        contentId,
        userId,
        type: 5,
        accusationType: form.kinds.join(),
        accusationReason: form.reason,
      },
      picture?.files[0] ?? noPicture(),
    )
  }

  function tellOff() {
    if (!validate()) return
    const failure = isInApp() ? undefined : '请在客户端内举报'
    submit({
      send,
      warnBeforeRetry: true,
      successMessage: '举报成功',
      errorMessage: failure,
      leaveOnSuccess: true,
    })
  }

  return { form, errorMessages, pictures, isBusy: isSubmitting, isUnsaved, submit: tellOff }
}
