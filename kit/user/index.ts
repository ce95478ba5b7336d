import { ref, shallowRef, watch } from 'vue'
import { promisify, withHostTimeout, waitBriefly, type BridgeUserInfo } from '../host'
import { isInHost } from '../host/env'
import { HOST_NOT_RESPONDING } from '../http/errorMessages'
import { isAppVisible } from '../pages/pageHooks'
import { VelmorClient } from '../signing'
import { toast } from '../ui/toast'
import { emit } from '../utils/events'

/** Who reads; an empty record when nobody is logged in. */
export const user = shallowRef<BridgeUserInfo>({})

/** Whether anybody has said who reads. */
export const isUserKnown = ref(false)

/** Whether pages wait for that: whom they start with is no change. */
let isAwaited = true

/** Hosts tell name and portrait of some people in the member record alone. */
function withFace(reader: BridgeUserInfo): BridgeUserInfo {
  const { info, name, avatar } = reader
  if (!info) return reader
  return { ...reader, name: name || info.username, avatar: avatar || info.headimg }
}

/** Takes in who reads now. Pages hear "userChange" when that is somebody else. */
export function setUser(told: BridgeUserInfo) {
  const reader = withFace(told)
  const isStart = isAwaited && !isUserKnown.value
  const isChange = !isStart && reader.id !== user.value.id
  isUserKnown.value = true
  user.value = reader
  VelmorClient.setUserId(reader.id)
  if (isChange) emit('userChange', reader)
}

VelmorClient.onNamed = setUser

/**
 * Begins anew when one reader follows another, or nobody does: what the former left is nothing to them.
 * Who only now logs in goes on.
 */
export const onUserChange = (begin: () => unknown) =>
  watch(
    () => user.value.id,
    (_, before) => before && begin(),
  )

/** Who reads, asked of the host anew. Rejects when it keeps silent; what it tells later still counts. */
export async function fetchUser() {
  if (isInHost()) await withHostTimeout(VelmorClient.readUser())
  return user.value
}

interface Following {
  /**
   * Has people log in where there is no host. What needed it goes on if somebody is logged in when
   * this settles.
   */
  logIn?: () => unknown
}

let logInOutside: Following['logIn']

/**
 * Follows the host, where people log in and out in screens of its own: it is asked at once, and
 * whenever the app comes back to the front. Settles with the first answer, or after three seconds.
 */
export async function syncUser({ logIn }: Following = {}) {
  logInOutside = logIn
  const follow = () => fetchUser().catch(() => {})
  watch(isAppVisible, (shown) => shown && follow())
  await waitBriefly(follow())
  isAwaited = false
}

/** The next time that the app comes to the front. */
const comeBack = () =>
  new Promise<void>((back) => {
    const stop = watch(isAppVisible, (shown) => {
      if (!shown) return
      stop()
      back()
    })
  })

async function logIn() {
  if (!isInHost()) return logInOutside?.()
  if ((await fetchUser()).id) return
  const { qv } = VelmorClient.initOptions
  // A host may not tell that people have left its login.
  await Promise.race([
    comeBack(),
    promisify((success) => qv.getUserInfo({ goLogin: true, success })),
  ])
  await fetchUser()
}

/**
 * The gate before all that needs a login: gives the reader, or has people log in first. Gives
 * nothing when they don't; then the tap ends there.
 */
export async function requireUser() {
  if (!user.value.id) await logIn().catch(() => toast(HOST_NOT_RESPONDING))
  const { id } = user.value
  return id ? { ...user.value, id } : undefined
}
