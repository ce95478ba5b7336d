import { requireUser, user } from 'kit/user'
import { globalData } from '#globalData'
import { freeLogin } from '#partner'

/**
 * The gate before all that needs a login, in partners' apps, too: gives the viewer, or has people log
 * in first. Gives nothing when they don't.
 */
export async function checkLogin() {
  if (globalData.thirdApp && !user.value.id) {
    await freeLogin().catch(() => {})
    if (!user.value.id) return
  }
  return requireUser()
}
