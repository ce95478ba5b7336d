import { watch } from 'vue'
import { recordOf } from 'kit/api/responses'
import { user } from 'kit/user'
import { getTheThirdDetails, updateSignature } from '#api/people'
import { getReaderStorage, setReaderStorage } from './readerStorage'

/** Storage key for the name and portrait that the host app had when they were last compared. */
const KEPT = 'city_userInfo'

interface HostProfile {
  userName?: string
  headImg?: string
}

/**
 * Copies a new name or portrait of the user from the host app to the community. Sends only what has changed in
 * the host app: users may have chosen another name or portrait in the community.
 */
async function syncClientUserInfo() {
  const { id, name, avatar } = user.value
  const previous = getReaderStorage<HostProfile>(KEPT) || {}
  const isNameNew = !!name && name !== previous.userName
  const isPortraitNew = !!avatar && avatar !== previous.headImg
  if (!id || !(isNameNew || isPortraitNew)) return

  // Without an earlier value to compare with, only fill in what the community lacks.
  const isFirstTime = (isNameNew && !previous.userName) || (isPortraitNew && !previous.headImg)
  const profile = isFirstTime ? await recordOf(getTheThirdDetails()) : null
  if (profile === undefined || user.value.id !== id) return

  const changes = {
    ...(isNameNew && (previous.userName || !profile?.userName) && { userName: name }),
    ...(isPortraitNew && (previous.headImg || !profile?.headImg) && { headimg: avatar }),
  }
  if (Object.keys(changes).length) {
    const [response] = await updateSignature(id, changes)
    if (!response || user.value.id !== id) return
  }
  setReaderStorage(KEPT, {
    userName: name || previous.userName,
    headImg: avatar || previous.headImg,
  })
}

/** Keeps the user's profile in the community up to date with the host app. */
export const followHostProfile = () => watch(user, syncClientUserInfo, { immediate: true })
