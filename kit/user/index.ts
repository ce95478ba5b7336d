import { ref, shallowRef, watch } from 'vue'
import { promisify, withHostTimeout, waitBriefly, type BridgeUserInfo } from '../host'
import { isInHost } from '../host/env'
import { HOST_NOT_RESPONDING } from '../http/errorMessages'
import { isAppVisible } from '../pages/pageHooks'
import { VelmorClient } from '../signing'
import { toast } from '../ui/toast'
import { emitAppEvent } from '../utils/appEvents'

/** The logged-in user; `{}` for a guest. */
export const user = shallowRef<BridgeUserInfo>({})

/** Whether the host app or a login has set `user`. Until then, `user` is `{}`, as for a guest. */
export const isUserKnown = ref(false)

/** Resolves when `syncUser` has received its first answer, or after 3 s without one. */
let firstAnswer: Promise<unknown> | undefined
/** True until `firstAnswer` has resolved. */
let isStarting = true

/**
 * Adds the name and avatar from the member record (`info`): for some users, the host app sends them only
 * there.
 */
function fillProfile(userInfo: BridgeUserInfo): BridgeUserInfo {
  const { info, name, avatar } = userInfo
  if (!info) return userInfo
  return { ...userInfo, name: name || info.username, avatar: avatar || info.headimg }
}

/** Sets the logged-in user. Emits `userChange` if the user id has changed, except at the start of the app. */
export function setUser(userInfo: BridgeUserInfo) {
  const newUser = fillProfile(userInfo)
  const isFirstUser = isStarting && !isUserKnown.value
  const hasChanged = !isFirstUser && newUser.id !== user.value.id
  user.value = newUser
  isUserKnown.value = true
  VelmorClient.setUserId(newUser.id)
  if (hasChanged) emitAppEvent('userChange', newUser)
}

VelmorClient.onUserRead = setUser

/**
 * Calls `callback` when the user logs out or another one takes over, e.g. to clear what belonged to
 * them. Not called when a guest logs in.
 */
export const onUserChange = (callback: () => unknown) =>
  watch(
    () => user.value.id,
    (_, previousId) => previousId && callback(),
  )

/**
 * Asks the host app for the logged-in user, updates `user` and returns it. Rejects if there is no
 * answer in time; a late answer still updates `user`. In a browser, returns `user` as it is.
 */
export async function fetchUser() {
  if (isInHost()) await withHostTimeout(VelmorClient.readUser())
  return user.value
}

/**
 * Waits for the user while the app is starting, and returns `true`. Use it as `requireAccess` of a toggle that
 * guests can use, too. Otherwise a user who taps at once would count as a guest.
 */
export async function waitForUser() {
  await firstAnswer
  return true
}

interface SyncOptions {
  /** Logs in the user outside the host app, and calls `setUser`. May return a promise. */
  logIn?: () => unknown
}

let logInWithoutHost: SyncOptions['logIn']

/**
 * Keeps `user` up to date: asks the host app now and each time this app becomes visible again, as users
 * log in and out elsewhere in the host app. Resolves after the first answer, or after 3 s without one.
 */
export async function syncUser({ logIn }: SyncOptions = {}) {
  logInWithoutHost = logIn
  const updateUser = () => fetchUser().catch(() => {})
  watch(isAppVisible, (isVisible) => isVisible && updateUser())
  firstAnswer = waitBriefly(updateUser())
  await firstAnswer
  isStarting = false
}

/** Resolves when this app becomes visible again after the host app has covered it. */
const waitUntilVisibleAgain = () =>
  new Promise<void>((resolve) => {
    const stopWatching = watch(isAppVisible, (isVisible) => {
      if (!isVisible) return
      stopWatching()
      resolve()
    })
  })

async function logIn() {
  if (!isInHost()) return logInWithoutHost?.()
  if ((await fetchUser()).id) return
  const { qv } = VelmorClient.initOptions
  // The host app may not answer if the user leaves the login screen.
  await Promise.race([
    waitUntilVisibleAgain(),
    promisify((success) => qv.getUserInfo({ goLogin: true, success })),
  ])
  await fetchUser()
}

/**
 * Returns the logged-in user. Guests are asked to log in first.
 *
 * @returns `undefined` if the guest doesn't log in, or if the host app doesn't answer, which a toast reports
 *
 * @example
 * const user = await requireUser()
 * if (!user) return
 * await followTopic(topic.id, user.id)
 */
export async function requireUser() {
  if (!user.value.id) await logIn().catch(() => toast(HOST_NOT_RESPONDING))
  const { id } = user.value
  return id ? { ...user.value, id } : undefined
}
