/*
 * Decides what the reader can do about a wish, then carries it out by opening the feedback window
 * or by sending a claim. A page asks `actionFor` first and hands its answer to `act`. Claims go
 * through one `submit`, whose running state comes back as `isBusy`.
 */
import { errorResult } from 'kit/submission/deliver'
import { user } from 'kit/user'
import { claimWish, getWishInfo, type PracticeWish } from '#api/wishes'
import { openWindow } from '#links'
import { useSubmission } from '#useSubmission'
import { useViewer } from '#useViewer'
import { CLAIMED, findAction, type WishAction, type WishMode } from './actions'

/**
 * What the reader can do about wishes, and does.
 *
 * @param renew shows how a wish stands after they tried to claim it
 */
export function useWishAction(renew: (wish: PracticeWish) => unknown) {
  const { viewer, state } = useViewer()
  const { isSubmitting, submit } = useSubmission()

  function actionFor(wish: PracticeWish, mode: WishMode) {
    // Gives no action while the viewer loads, because a missing `volunteerId` then says nothing
    // yet.
    if (state.value === 'loading') return
    return findAction(wish, mode, {
      userId: user.value.id,
      volunteerId: viewer.value?.volunteerId,
    })
  }

  const claim = (wish: PracticeWish) =>
    submit({
      confirmMessage: '确认认领微心愿吗？',
      confirmText: '确定',
      async send({ userId: claimId, volunteerId }) {
        if (!volunteerId) return errorResult('请先以志愿者身份登录')
        const result = await claimWish({ wishId: wish.id, claimId, volunteerId })
        // Changes the caller's own wish object, so what shows it can tell it is claimed before
        // `renew` is called.
        if (!result[1]) Object.assign(wish, { claimState: CLAIMED, volunteerId })
        return result
      },
      async wasReceived({ volunteerId }) {
        const [answer] = await getWishInfo(wish.id)
        // A claim counts as received only if the wish now names this volunteer; somebody else's
        // claim doesn't.
        return answer && answer.volunteerId === volunteerId
      },
      successMessage: (msg) => msg || '认领成功',
      errorMessage: '认领失败，请稍后重试',
      onSettled: () => renew(wish),
    })

  function act(wish: PracticeWish, { does }: WishAction) {
    if (does === 'report') openWindow('/wish-feedback', { wishId: wish.id })
    else claim(wish)
  }

  return { isBusy: isSubmitting, actionFor, act }
}
