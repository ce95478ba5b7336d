import { computed, ref, shallowRef, watch } from 'vue'
import { promisify, waitBriefly, type MemberInfo } from 'kit/host'
import type { HttpError, ResultPair } from 'kit/http'
import { fetchUser, user } from 'kit/user'
import { getStorage, setStorage } from 'kit/utils/storage'
import { edition } from '#editions'
import { qv } from '#host'

/** Who is logged in, as the host tells it. What they changed is under review at status 1. */
export interface Reader extends MemberInfo {
  realname?: string
  /** 1 for who has shown who they are. */
  verifyState?: number
  /** As the account has it; `phoneNum` is the number in clear. */
  phone?: string
  mediaId?: string
  headimgStatus?: number
  headimgUnaudit?: string
  usernameStatus?: number
  usernameUnaudit?: string
  comment?: string
  occupation?: string
  /** Joined by "、". */
  hobby?: string
}

/** Nothing when nobody is logged in, or as long as the host hasn't said who is. */
export const reader = computed<Reader | undefined>(() => {
  const { info, phone } = user.value
  return info?.id ? { ...info, phoneNum: info.phoneNum || phone } : undefined
})

const readerId = computed(() => reader.value?.id)

const isUnderReview = (status?: number) => Number(status) === 1

export const isPictureReviewed = computed(() => isUnderReview(reader.value?.headimgStatus))
export const isNameReviewed = computed(() => isUnderReview(reader.value?.usernameStatus))

/** The reader's picture as they see it themselves: that under review, if there is one. */
export const readerPicture = computed(() => {
  const { headimg, headimgUnaudit } = reader.value ?? {}
  return (isPictureReviewed.value && headimgUnaudit) || headimg || edition.avatar
})

export const readerName = computed(() => {
  const { username, usernameUnaudit } = reader.value ?? {}
  return (isNameReviewed.value && usernameUnaudit) || username || ''
})

/** A value that belongs to whoever reads: when that changes, it is as at first. */
export function ownValue<Value>(first: Value) {
  const value = shallowRef(first)
  watch(
    readerId,
    () => {
      value.value = first
    },
    { flush: 'sync' },
  )
  return value
}

/** Whether a server says that the token is none of its own, or no longer. */
export const isExpired = (error?: HttpError) => Number(error?.status) === 406

/**
 * What a server knows of the reader. It goes when somebody else reads, and what was asked for the
 * former one comes too late. Of several answers that to the newest question counts.
 */
export function ownData<Data>(request: (reader: Reader) => Promise<ResultPair<Data>>) {
  /** Nothing as long as it isn't known. */
  const data = shallowRef<Data>()
  /** Whether the latest load failed: what stands may be out of date. */
  const hasFailed = ref(false)
  let asked = 0
  let answered = 0

  function clear() {
    answered = asked
    data.value = undefined
    hasFailed.value = false
  }
  watch(readerId, clear, { flush: 'sync' })

  /**
   * Asks anew; nobody is asked about nobody. Gives why it failed, unless that matters to nobody any
   * more. A token that has expired is no failure yet: with another one it may work.
   */
  async function load(): Promise<HttpError | undefined> {
    if (!reader.value) return
    const question = ++asked
    const [answer, error] = await request(reader.value)
    if (question <= answered) return
    if (!error) {
      answered = question
      data.value = answer
    }
    if (question === asked && !isExpired(error)) hasFailed.value = !!error
    return error
  }

  return { data, hasFailed, load, clear }
}

const UPDATED = 'zorUserCenter_lastUpdateTimestamp'
/** Milliseconds in which the host reads an account once at most, whichever window wants it. */
const PAUSE = 10_000

/** Has the host read the account from its server, after it was changed there. */
export async function updateReader() {
  const now = Date.now()
  const update = promisify((success) => qv.execCustomMethod('updateUserInfo', { success }))
  await waitBriefly(update.then(() => setStorage(UPDATED, String(now))))
  await fetchUser()
}

/** Who reads now, and what has become of their account. Rejects when the host keeps silent. */
export async function refreshReader() {
  const isFresh = Math.abs(Date.now() - Number(getStorage(UPDATED))) < PAUSE
  await (reader.value && !isFresh ? updateReader() : fetchUser())
}
