import { computed, watch } from 'vue'
import { flatRecordOf, recordOf } from 'kit/answer'
import { useLoad } from 'kit/load'
import { onPageShow } from 'kit/pages'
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
  watch(
    () => reader.userInfo?.id,
    (readerId) => readerId && community.getUserFollowLikeList(),
  )

  async function find(): Promise<Homepage | null | undefined> {
    if (isPerson) {
      const profile = await recordOf(community.getPersonalInfo(id))
      return profile && { profile }
    }
    const account = await flatRecordOf(useSubscribeStore().getSubscribeInfo(id))
    return account && { account }
  }

  onPageShow(() => reader.userInfo?.id && community.getUserFollowLikeList())

  const { data, state, load } = useLoad(async () => {
    // The tabs depend on who reads.
    const [found] = await Promise.all([find(), reader.getUserInfoByClient().catch(() => {})])
    return found
  })

  const owner = computed(() =>
    isPerson ? ownerOfProfile(data.value?.profile) : ownerOfAccount(data.value?.account),
  )
  /** By which the community knows the owner. */
  const userId = computed(() => data.value?.profile?.userId ?? data.value?.account?.userId ?? '')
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

  return { owner, state, load, userId, isOwn, articles }
}
