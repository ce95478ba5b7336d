import { ref } from 'vue'
import { emit } from 'kit/events'
import { useFarewell } from 'kit/frame/useFarewell'
import { useLoad } from 'kit/load'
import { user } from 'kit/user'
import { objectOf } from '#api/answer'
import { getTheThirdDetails, updateSignature, type CircleUser, type ProfileForm } from '#api/people'
import { tellFailure } from 'kit/failures'
import { setReaderStorage } from '#readerStorage'

/** The reader's own profile, to be changed as soon as it is here: what isn't known would be lost. */
export function useProfile() {
  const reader = user.value.id
  const {
    data: profile,
    state,
    load,
  } = useLoad<CircleUser>(async () => {
    const known = await objectOf(getTheThirdDetails())
    return known === null ? {} : known // who is new here begins with nothing
  })
  const saying = useFarewell()
  const busy = ref(false)

  /** Sends what is new; the other pages of this window hear of the whole profile. */
  async function save(form: ProfileForm) {
    if (busy.value || reader !== user.value.id) return
    busy.value = true
    const [, error] = await updateSignature(form)
    if (error) {
      busy.value = false
      return tellFailure(error)
    }
    const { personalitySignature: content, headimg: headImg, ...same } = form
    const saved = { ...profile.value, ...same, content, ...(headImg && { headImg }) }
    setReaderStorage('userInfo', saved)
    emit('updateUserInfo', saved)
    saying('修改成功')
  }

  return { profile, state, load, busy, save }
}
