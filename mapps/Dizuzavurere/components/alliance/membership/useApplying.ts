import { reactive, toRef, watch } from 'vue'
import { useLeaveGuard } from 'kit/forms/useLeaveGuard'
import { useValidation } from 'kit/forms/useValidation'
import { errorResult } from 'kit/submission/deliver'
import { applyLoveMember, modifyLoveMember, type LoveMember } from '#api/alliance'
import { lesseeId, loadAreaList } from '#areas'
import { useWritten } from '#components/form/useWritten'
import { askIdentity, own } from '#identity'
import { reader, type Reader } from '#reader'
import { useReaderSubmission } from '#useSubmission'
import { formOf, rulesOf } from './membership'

/** An application to the alliance, or a change of what a member said. */
export function useApplying(member: Partial<LoveMember>) {
  const form = reactive(formOf(member, reader.value))
  watch(
    () => form.type,
    () => {
      form.objName = ''
    },
  )
  const { errorMessages, validate } = useValidation(form, rulesOf(form))

  const { isSubmitting, isDone, submit } = useReaderSubmission()
  const phone = toRef(form, 'contactNumber')
  const isUnsaved = useWritten(form, { isSent: isDone, phone, isOwnPhone: true })
  const goBack = useLeaveGuard(() => isUnsaved.value)

  async function send({ userName }: Reader) {
    // The user has chosen to go on with a new application, although they turned out to be a member.
    if (!member.id && own.value.memberId) return errorResult('您已提交过申请，请勿重复提交')
    await loadAreaList()
    if (!lesseeId.value) return errorResult('当前地区信息缺失')
    const { region, ...fields } = form
    const application = {
      ...fields,
      ...region!.region,
      region: region!.text,
      introduce: form.introduce.trim(),
      lesseeId: lesseeId.value,
      userName: userName || form.contacts,
    }
    return member.id
      ? modifyLoveMember({ ...application, id: member.id })
      : applyLoveMember(application)
  }

  /** What was sent starts a review. Only what approved members change doesn't, and may be sent twice. */
  async function isTaken() {
    const now = await askIdentity()
    return now && Number(now.loveMember?.state ?? 0) !== Number(member.state ?? 0)
  }

  function apply() {
    if (!validate()) return
    submit({
      confirmMessage: member.id ? '确定提交更新资料吗？' : '确定提交申请吗？',
      confirmText: '确定',
      send,
      wasReceived: isTaken,
      successMessage: (msg) => msg || '提交成功',
      errorMessage: '提交失败，请稍后重试',
      leaveOnSuccess: true,
    })
  }

  return { form, errorMessages, isBusy: isSubmitting, isUnsaved, apply, goBack }
}
