import { computed, effectScope, ref, shallowRef, watch } from 'vue'
import { waitBriefly, type BridgeUserInfo } from 'kit/host'
import { reportErrors, keepErrorListener, type HttpError, type ResultPair } from 'kit/http'
import { retryInBackground } from 'kit/loading/retryInBackground'
import type { LoadStatus } from 'kit/loading/useLoad'
import { isAppVisible } from 'kit/pages'
import { isUserKnown, user } from 'kit/user'
import { once } from 'kit/utils/once'
import { fetchCpcUserInfo, type CpcUserInfo } from '#api/user'
import { knowReader } from '#reader'

/** What the reader is on the platform. Nothing as long as that isn't known: then nobody is told to apply. */
export const identity = shallowRef<CpcUserInfo>()

/** Why it couldn't be had the last time. */
export const identityFailure = shallowRef<HttpError>()
export const identityState = computed<LoadStatus>(() => {
  if (identity.value) return 'ready'
  return identityFailure.value ? 'failed' : 'loading'
})

const keyOf = ({ id = '', info }: BridgeUserInfo) => `${id}_${info?.phoneNum ?? ''}`

/**
 * Loads the user's roles. The platform finds users by their phone number, so those without one have no roles.
 * Neither do users that it doesn't know.
 */
async function load({ info }: BridgeUserInfo): Promise<ResultPair<CpcUserInfo>> {
  if (!info?.phoneNum) return [{}, undefined]
  const result = await fetchCpcUserInfo(info.phoneNum)
  return result[1]?.isPermanent ? [{}, undefined] : result
}

let latest: { key: string; ask: () => ReturnType<typeof load> } | undefined

/**
 * Loads the user's roles again: before something depends on them, or after they have changed. Callers share a
 * request while it is running.
 *
 * @returns `undefined` if the request failed
 */
export async function askIdentity(): Promise<CpcUserInfo | undefined> {
  identityFailure.value = undefined
  return updateIdentity()
}

/** Like `askIdentity`, but an earlier error stays visible until there is a new result. */
async function updateIdentity(): Promise<CpcUserInfo | undefined> {
  const goOn = keepErrorListener()
  await knowReader()
  if (!isUserKnown.value) return
  const key = keyOf(user.value)
  const reader = user.value
  if (latest?.key !== key) latest = { key, ask: once(() => load(reader)) }
  const mine = latest
  const [answer, failure] = await goOn(() => reportErrors(mine.ask()))
  if (latest === mine) latest = undefined
  if (key !== keyOf(user.value)) return askIdentity()
  identityFailure.value = failure
  if (answer) identity.value = answer
  return answer
}

/** The same for what anybody may do, though it differs: who can't be looked up in time is nobody in particular. */
export async function tryIdentity(): Promise<CpcUserInfo> {
  await waitBriefly(askIdentity())
  return identity.value ?? {}
}

let isFollowed = false

/** Keeps the identity up to date from now on: after logins, and when somebody comes back from another window. */
export function followIdentity() {
  if (isFollowed) return
  isFollowed = true
  effectScope(true).run(() => {
    // Who binds a phone stays who they are, and the form that asked for it stays with what they wrote.
    watch(
      () => user.value.id,
      () => {
        identity.value = undefined
        identityFailure.value = undefined
      },
      { flush: 'sync' },
    )
    watch(
      [isUserKnown, () => keyOf(user.value), () => isAppVisible.value],
      () => isAppVisible.value && askIdentity(),
    )
    retryInBackground({ state: identityState, refresh: updateIdentity })
  })
  askIdentity()
}

/** True as soon as the identity is known, or has had its time to be: lists that it changes wait for that. */
export function awaitIdentity() {
  const isOver = ref(!!identity.value)
  tryIdentity().then(() => {
    isOver.value = true
  })
  return isOver
}

export const isVolunteer = computed(() => !!identity.value?.vt)
export const isTeam = computed(() => !!identity.value?.vtGroup)
export const isLoveMember = computed(() => !!identity.value?.loveMember)

/** A manager of an organisation that may publish and dispatch; those of type 4 may not. */
export const isOrganiser = computed(() => {
  const { org, vtGroup } = identity.value ?? {}
  return !!vtGroup || (!!org && Number(org.orgType ?? 0) !== 4)
})

/** 1 for who belongs to a party organisation, else 2. */
function partyOf({ org }: CpcUserInfo): 1 | 2 {
  const isHigh = (Number(org?.roleType) || 3) <= 2
  return isHigh || Number(org?.isParty) === 1 ? 1 : 2
}

/** By what lists and forms name the reader. Each is empty for who has none. */
export const own = computed(() => {
  const { org, vt, vtGroup, loveMember } = identity.value ?? {}
  const userId = user.value.id ?? ''
  return {
    userId,
    /** Who manages an organisation does so under its name. */
    managerId: org?.userId || userId,
    volunteerId: vt?.id ?? '',
    groupId: vtGroup?.id ?? '',
    orgId: org?.id ?? '',
    memberId: loveMember?.id ?? '',
    isParty: partyOf(identity.value ?? {}),
  }
})
