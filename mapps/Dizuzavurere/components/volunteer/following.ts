import { reactive } from 'vue'
import { toast } from 'kit/toast'
import { requireUser, user } from 'kit/user'
import { followVt } from '#api/volunteers'

/** Ids of the volunteers for whom a change is on its way to the platform. */
const sending = reactive(new Set<string>())
export const isFollowSent = (id: string) => sending.has(id)

/**
 * Follows a volunteer, or no longer, and says so. Gives whether the reader follows them now, and nothing
 * when that stays as it was, such as for guests: whom they follow is only known once they have logged in.
 */
export async function toggleVolunteerFollow(id: string, follows: boolean) {
  if (sending.has(id)) return
  if (!user.value.id) {
    requireUser()
    return
  }
  sending.add(id)
  const [, error] = await followVt(id, follows ? 0 : 1)
  sending.delete(id)
  const change = follows ? '取消关注' : '关注'
  toast(error ? error.msg || `${change}失败` : `${change}成功`)
  return error ? undefined : !follows
}
