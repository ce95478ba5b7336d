import { computed } from 'vue'
import { confirm } from 'kit/overlays/confirm'
import { errorResult } from 'kit/submission/deliver'
import { toast } from 'kit/ui/toast'
import { user } from 'kit/user'
import { getVtGroupDetail, joinVtGroup, type VolunteerGroup } from '#api/teams'
import { openWindow } from '#links'
import { isMarked } from '#marks'
import { requirePhone } from '#reader'
import { useSubmission } from '#useSubmission'
import { useViewer } from '#useViewer'

const TWICE = '请勿重复申请'

/**
 * Asks to be taken into the team that a page is about, which only volunteers are. A guest's tap goes on
 * after the login, while the page loads the team anew.
 */
export function useJoining(team: () => VolunteerGroup | undefined, reload: () => unknown) {
  const { viewer, state } = useViewer()
  const { isSubmitting, submit } = useSubmission()

  const isIn = computed(() => isMarked(team()?.inGroup))
  /** A team doesn't join itself. Who couldn't be looked up is at the tap. */
  const isOffered = computed(() =>
    viewer.value ? viewer.value.groupId !== team()?.id : state.value === 'failed',
  )

  async function becomeVolunteer() {
    const { userId } = viewer.value!
    const applies = await confirm('成为志愿者才能加入志愿者队伍，请先成为志愿者', {
      confirmText: '申请',
      isStillValid: () => viewer.value?.userId === userId,
    })
    if (applies) openWindow('/volunteer-apply')
  }

  async function join() {
    if (isIn.value) return toast(TWICE)
    const { id: vtGroupId } = team()!
    const wasGuest = !user.value.id
    if (!(await requirePhone())) return
    const isMember = async () => {
      const [answer] = await getVtGroupDetail(vtGroupId)
      return answer && isMarked(answer.inGroup)
    }
    submit({
      async send({ volunteerId: vtId, groupId, vt, userName }) {
        if (groupId === vtGroupId) return
        if (!vtId) {
          becomeVolunteer()
          return
        }
        if (wasGuest && (await isMember())) return errorResult(TWICE)
        return joinVtGroup({ vtGroupId, vtId, vtName: vt?.userName || userName })
      },
      wasReceived: isMember,
      successMessage: (msg) => msg || '申请成功',
      errorMessage: '申请加入失败',
      onSettled: reload,
    })
  }

  return {
    /** Whether the reader belongs to it, or has asked to. */
    isIn,
    isOffered,
    isBusy: isSubmitting,
    join,
  }
}
