import { computed, watch } from 'vue'
import { flatRecordOf, recordOf } from 'kit/api/responses'
import { retryInBackground } from 'kit/loading/retryInBackground'
import { useLoad } from 'kit/loading/useLoad'
import { usePage } from 'kit/pages'
import type { CircleUser } from '#api/circle'
import type { MediaAccount } from '#api/subscribe'
import { useCircleStore } from '#stores/circle'
import { useSubscribeStore } from '#stores/subscribe'
import { useUserStore } from '#stores/user'
import { ownerOfAccount, ownerOfProfile } from './owner'

/** Where a homepage finds the articles of a media account. */
export interface Articles {
  mediaId: string
  /** A reporter's are found by this. */
  editorId?: string
}

const REPORTER = 6

interface Homepage {
  account?: MediaAccount
  profile?: CircleUser
}

/** The page of a media account, or of somebody in the community, with what they do in either place. */
export function useHomepage(id: string, isPerson: boolean) {
  const reader = useUserStore()
  const community = useCircleStore()

  /** Ids of the people whom the user follows in the community, and of the posts that they like. */
  const marks = retryInBackground(
    useLoad(async () => (reader.userInfo ? community.getUserFollowLikeList() : null)),
  )
  watch(() => reader.userInfo?.id, marks.reload)
  const { isVisible } = usePage()
  watch(isVisible, (isNowVisible) => isNowVisible && marks.refresh())

  async function findPerson(): Promise<Homepage | null | undefined> {
    if (!id) return null // the server would take it for the reader
    const call = community.getPersonalInfo(id)
    const profile = await recordOf(call)
    if (profile) return { profile }
    const [answer] = await call
    return answer ? {} : profile // who never used the community has no profile there
  }

  async function findAccount(): Promise<Homepage | null | undefined> {
    const account = await flatRecordOf(useSubscribeStore().getSubscribeInfo(id))
    return account && { account }
  }

  const { data, state, refresh } = useLoad(async () => {
    // The tabs depend on who reads.
    const [found] = await Promise.all([
      isPerson ? findPerson() : findAccount(),
      reader.getUserInfoByClient().catch(() => {}),
    ])
    return found
  })

  const owner = computed(() => {
    if (!isPerson) return ownerOfAccount(data.value?.account)
    const { username: userName, headimg: headImg } = (isOwn.value && reader.userInfo) || {}
    return ownerOfProfile({ userName, headImg, ...data.value?.profile })
  })
  /** By which the community knows the owner. Behind some accounts stands nobody there. */
  const userId = computed(() =>
    isPerson ? data.value?.profile?.userId || id : data.value?.account?.userId,
  )
  const isOwn = computed(() => {
    const readerId = reader.userInfo?.id
    return !!readerId && readerId === (isPerson ? id : userId.value)
  })

  const articles = computed<Articles | undefined>(() => {
    if (isPerson) {
      const mediaId = isOwn.value && reader.userInfo?.mediaId
      return mediaId ? { mediaId } : undefined
    }
    const { mediaType, rbacUserId } = data.value?.account ?? {}
    return { mediaId: id, editorId: mediaType === REPORTER ? rbacUserId : undefined }
  })

  // Owners may have changed their introduction in another window.
  watch(isVisible, (isNowVisible) => isNowVisible && isOwn.value && refresh())

  return { owner, state, load: refresh, userId, isOwn, articles }
}
