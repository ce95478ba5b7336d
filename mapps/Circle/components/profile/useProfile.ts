import { computed, reactive, ref, watch } from 'vue'
import { recordOf } from 'kit/api/responses'
import { useLoad } from 'kit/loading/useLoad'
import { useSubmission } from 'kit/submission/useSubmission'
import { emitAppEvent } from 'kit/utils/appEvents'
import { getTheThirdDetails, updateSignature, type CircleUser, type ProfileForm } from '#api/people'
import { setReaderStorage } from './readerStorage'

/**
 * The reader's own profile, to be changed as soon as it is here: what isn't known would be lost.
 *
 * @param read gives what the form shows of it
 */
export function useProfile<Form extends ProfileForm>(read: (profile: CircleUser) => Form) {
  const {
    data: profile,
    state,
    refresh,
  } = useLoad<CircleUser>(async () => {
    const known = await recordOf(getTheThirdDetails())
    return known === null ? {} : known // who is new here begins with nothing
  })
  const { isSubmitting, isDone, submit } = useSubmission()

  const form = reactive(read({})) as Form
  const written = () => JSON.stringify(form)
  const atFirst = ref(written())
  watch(profile, (known = {}) => {
    Object.assign(form, read(known))
    atFirst.value = written()
  })

  /** Sends what is new; the other pages of this window hear of the whole profile. */
  async function save() {
    const isSaved = await submit({
      send: ({ id }) => updateSignature(id, form),
      successMessage: '修改成功',
      leaveOnSuccess: true,
    })
    if (!isSaved) return
    const { personalitySignature: content, headimg: headImg, ...same } = form
    const saved = { ...profile.value, ...same, content, ...(headImg && { headImg }) }
    setReaderStorage('userInfo', saved)
    emitAppEvent('updateUserInfo', saved)
  }

  return {
    form,
    state,
    load: refresh,
    busy: isSubmitting,
    save,
    /** Whether leaving would lose something. */
    isUnsaved: computed(() => !isDone.value && written() !== atFirst.value),
  }
}
