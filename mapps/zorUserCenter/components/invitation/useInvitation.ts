import { computed, ref } from 'vue'
import { isOutcomeUnknown } from 'kit/http'
import { HOST_NOT_RESPONDING, NETWORK_ERROR, ACTION_FAILED } from 'kit/http/errorMessages'
import { deliver } from 'kit/submission/deliver'
import { isUserKnown } from 'kit/user'
import { requestInvite } from '#api/wallet'
import { needCoinToken } from '#components/wallet/exchanges'
import { statistics } from '#components/wallet/figures'
import { askDeviceToken } from '#host'
import { isExpired, ownValue, reader } from '#reader'
import { clearTokens } from '#tokens'

const isInvited = () => Number(statistics.data.value?.obj?.inviterId) > 0

/** Asks anew; gives nothing when that can't be had. An expired token makes room for another. */
async function findInvited() {
  const error = await statistics.load()
  if (isExpired(error)) clearTokens()
  return error ? undefined : isInvited()
}

/** Sends a code, with another token if the present one has expired. */
async function invite(inviteCode: string, device: string) {
  const result = await requestInvite(inviteCode, device)
  if (!isExpired(result[1])) return result
  clearTokens()
  return (await needCoinToken()) ? requestInvite(inviteCode, device) : result
}

/** By whom the reader was invited, which they can say once. */
export function useInvitation() {
  /** Whether the reader has closed the question, or answered it. */
  const isOver = ownValue(false)
  const code = ownValue('')
  const problem = ownValue('')
  const isBusy = ref(false)

  /** Whoever reads is asked as soon as it's known that nobody invited them; strangers may log in for it. */
  const isAsked = computed(
    () =>
      !isOver.value && (reader.value ? !!statistics.data.value && !isInvited() : isUserKnown.value),
  )

  /** What went wrong; nothing for who is taken to have been invited now. */
  async function send(inviteCode: string): Promise<string | undefined> {
    if (!(await needCoinToken())) return ACTION_FAILED
    const device = await askDeviceToken().catch(() => undefined)
    if (device === undefined) return HOST_NOT_RESPONDING
    const result = await deliver(`invitation of ${reader.value?.id}`, {
      send: () => invite(inviteCode, device),
      wasReceived: findInvited,
    })
    const error = result?.[1]
    if (!error) return
    if (isOutcomeUnknown(error)) return NETWORK_ERROR
    return isExpired(error) ? ACTION_FAILED : '邀请码错误'
  }

  async function submit() {
    if (isBusy.value) return
    const inviteCode = code.value.trim()
    if (!inviteCode) {
      problem.value = '请输入邀请码'
      return
    }
    const owner = reader.value?.id
    isBusy.value = true
    const wrong = await send(inviteCode)
    isBusy.value = false
    if (owner !== reader.value?.id) return
    problem.value = wrong ?? ''
    if (!wrong) isOver.value = true
  }

  return {
    isAsked,
    code,
    problem,
    isBusy,
    submit,
    close: () => {
      isOver.value = true
    },
  }
}
