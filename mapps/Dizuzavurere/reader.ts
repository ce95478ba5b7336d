import { computed, watch } from 'vue'
import { isInHost } from 'kit/host/env'
import { toast } from 'kit/ui/toast'
import { isUserKnown, requireUser, user } from 'kit/user'
import { qv } from '#host'

/** Who reads, in the words of the platform's records. Each is empty for who has none. */
export const reader = computed(() => {
  const { id = '', info } = user.value
  const { phoneNum = '', username = '', headimg = '' } = info ?? {}
  return { userId: id, phone: phoneNum, userName: username, headImg: headimg }
})
export type Reader = typeof reader.value

/** Milliseconds from the window's start that pages wait for the host to say who reads. */
const PATIENCE = 1500

const told = new Promise<void>((over) => {
  watch(isUserKnown, () => over(), { once: true })
  setTimeout(over, PATIENCE)
})

/** Settles when the host has said who reads, or has had its time to. What it says later counts, too. */
export const knowReader = () => (isUserKnown.value ? Promise.resolve() : told)

/**
 * The gate before what needs a phone number: gives the reader with theirs, or has people log in or bind
 * one first. Gives nothing then.
 */
export async function requirePhone() {
  if (!(await requireUser())) return
  if (reader.value.phone) return reader.value
  toast('请先绑定手机号')
  if (isInHost()) qv.goBindPhoneNum()
}
