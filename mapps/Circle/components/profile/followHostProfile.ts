import { watch } from 'vue'
import { recordOf } from 'kit/api/responses'
import { user } from 'kit/user'
import { getTheThirdDetails, updateSignature } from '#api/people'
import { getReaderStorage, setReaderStorage } from './readerStorage'

/** The name and picture that the host had when they were last compared. */
const KEPT = 'city_userInfo'

interface Face {
  userName?: string
  headImg?: string
}

/** Whether the community knows nothing of the reader yet; a name that they chose here is to stay. */
async function isNew() {
  const profile = await recordOf(getTheThirdDetails())
  return profile === undefined ? undefined : !profile?.userName && !profile?.headImg
}

/** Takes name and picture over from the host, where they are new. What it doesn't tell stays. */
async function syncClientUserInfo() {
  const { id, name, avatar } = user.value
  if (!id || (!name && !avatar)) return
  const kept = getReaderStorage<Face>(KEPT) || undefined
  const userName = name || kept?.userName
  const headImg = avatar || kept?.headImg
  if (kept && kept.userName === userName && kept.headImg === headImg) return

  const isWanted = kept ? true : await isNew()
  if (isWanted === undefined || user.value.id !== id) return // another time
  if (isWanted) {
    const [answer] = await updateSignature({
      ...(userName && { userName }),
      ...(headImg && { headimg: headImg }),
    })
    if (!answer) return
  }
  if (user.value.id === id) setReaderStorage(KEPT, { userName, headImg })
}

/** Does so as soon as it is known who reads, and each time the host tells it anew. */
export const followHostProfile = () => watch(user, syncClientUserInfo, { immediate: true })
