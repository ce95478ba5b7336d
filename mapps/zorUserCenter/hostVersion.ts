import { getUserAgentValue } from 'kit/host/env'

const partsOf = (version: string) => version.split('.').map((part) => parseInt(part, 10) || 0)

/** Whether a version, such as "2.0.1", comes after another one. Missing parts count as 0. */
export function isLater(version: string, than: string) {
  const [one, other] = [partsOf(version), partsOf(than)]
  const length = Math.max(one.length, other.length)
  for (let i = 0; i < length; i++) {
    const difference = (one[i] ?? 0) - (other[i] ?? 0)
    if (difference) return difference > 0
  }
  return false
}

export const isHostAfter = (version: string) =>
  isLater(getUserAgentValue('currentSiteVersion'), version)
