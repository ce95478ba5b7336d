import { computed } from 'vue'
import { getUserIntegral } from '#api/member'
import { ownData } from '#reader'
import { isInReview } from '#settings'

const account = ownData(getUserIntegral)

export const loadPoints = async () => (isInReview.value ? undefined : account.load())

/** The reader's points; nothing for who has no account of them, and while an app store is looking. */
export const points = computed(() => {
  const known = account.data.value
  return known?.userId && !isInReview.value ? known : undefined
})
