/*
 * Serves the wishes that citizens post and volunteers fulfil. Each wish carries two separate
 * states: `state` tells whether it has been approved for the public, and `claimState` moves from
 * free to claimed to reported. Adding a wish starts it as pending and free, claiming requires
 * approval, and feedback requires a claim by the same volunteer. Nothing here approves a wish; the
 * handlers only read that state. All of them change the shared `wishes` records in place.
 */
import { hashId, matchesKeywords, minutesAgo } from '../../data/common.ts'
import { APPROVED, PENDING } from '../../data/practice/activities.ts'
import { isInArea } from '../../data/practice/areas.ts'
import { canActAs, identities } from '../../data/practice/people.ts'
import {
  failure,
  handleListWithHasNext,
  pickTexts,
  requirePracticeFields,
  success,
  withSuccess,
} from '../../data/practice/responses.ts'
import { findImages } from '../../data/practice/uploads.ts'
import {
  CLAIMED,
  createFeedback,
  findWish,
  FREE,
  REPORTED,
  wishes,
  type Wish,
} from '../../data/practice/wishes.ts'
import { userIdOf } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'

/** Converts a wish to a row of a list. Rows contain no feedback. */
const toRow = ({ feedbackList: _feedback, ...wish }: Wish) => wish

/**
 * Both the public list and the search use this, so neither shows a wish that is still pending.
 * Authors find theirs through the list of their own wishes.
 */
const findWishes = ({ query }: MockRequest) =>
  wishes
    .filter(({ state, lesseeId }) => state === APPROVED && isInArea(query.cLesseeId, lesseeId))
    .filter(({ title }) => matchesKeywords(title, query.keyword))
    .map(toRow)

function addWish(request: MockRequest) {
  const fileList = findImages(request.form.pics)
  if (!userIdOf(request)) return new Rejection('请先登录')
  if (!fileList) return new Rejection('图片不存在')
  // The first wish serves as a template for fields that the form doesn't supply. Everything that
  // belongs to that wish's own history must therefore be reset below. Without the new
  // `feedbackList`, for example, both wishes would share one array, and feedback on one would
  // appear on the other.
  wishes.unshift({
    ...wishes[0]!,
    ...pickTexts(
      request,
      'title',
      'content',
      'contacts',
      'contactNumber',
      'region',
      'address',
      'userName',
      'userPortrait',
      'lesseeId',
    ),
    id: hashId(`practice/wish/${wishes.length}/new`),
    userId: userIdOf(request),
    fileList,
    state: PENDING,
    claimState: FREE,
    satisfaction: 0,
    auditOpinion: '',
    volunteerId: '',
    createTime: minutesAgo(0),
    feedbackList: [],
  })
  return { ...success, msg: '提交成功，请等待审核' }
}

/**
 * Reserves a wish for a volunteer. `claimId` is the volunteer's user id, and `volunteerId` the id as a
 * volunteer.
 */
function claimWish(request: MockRequest) {
  const { wishId, claimId, volunteerId } = request.form
  const wish = findWish(wishId)
  if (!wish) return new Rejection('心愿不存在')
  // Two things must hold: the current user may act as this volunteer, and `claimId` is the account
  // of the same volunteer. The second makes the comparison with the wish's author below
  // meaningful.
  if (!canActAs(request, volunteerId) || identities[String(claimId)]?.vt?.id !== volunteerId) {
    return new Rejection('志愿者与当前用户不符')
  }
  if (wish.userId === claimId) return failure('不能认领自己的心愿')
  // A wish that isn't approved gets the same answer as one that is already claimed.
  if (wish.state !== APPROVED || wish.claimState !== FREE) return failure('该心愿已被他人认领')
  wish.claimState = CLAIMED
  wish.volunteerId = String(volunteerId)
  return { ...success, msg: '认领成功' }
}

/** Saves the feedback of the volunteer who granted a wish. */
function addFeedback(request: MockRequest) {
  const { wishId, volunteerId, pics, content } = request.form
  const wish = findWish(wishId)
  const fileList = findImages(pics)
  if (!wish) return new Rejection('心愿不存在')
  if (!fileList) return new Rejection('图片不存在')
  if (!canActAs(request, volunteerId)) return new Rejection('志愿者与当前用户不符')
  // Comes before the check of the state, so that only the volunteer who claimed the wish learns
  // that feedback was already submitted.
  if (wish.volunteerId !== volunteerId) return failure('您未认领该心愿')
  if (wish.claimState !== CLAIMED) return failure('反馈已提交，请勿重复提交')
  const { volunteerName, volunteerPortrait } = pickTexts(
    request,
    'volunteerName',
    'volunteerPortrait',
  )
  const volunteer = { userName: volunteerName, headImg: volunteerPortrait }
  wish.feedbackList.push(createFeedback(volunteer, String(content), fileList))
  // Ends the claim: the check above accepts only claimed wishes, so each claim takes one feedback.
  wish.claimState = REPORTED
  return { ...success, msg: '提交成功，请等待审核' }
}

/** Saves how satisfied the author of a wish is, from 1 to 5. */
function rateWish(request: MockRequest) {
  const wish = findWish(request.form.wishId)
  const satisfaction = Number(request.form.satisfaction)
  // Someone else's wish gets the same answer as an unknown id.
  if (!wish || wish.userId !== userIdOf(request)) return new Rejection('心愿不存在')
  // Text such as '4' becomes 4 and passes, while '4.5', '0' and non-numeric text (NaN) are
  // refused.
  if (![1, 2, 3, 4, 5].includes(satisfaction)) return new Rejection('满意度不正确')
  // A claim is enough; the author can rate before the volunteer has sent feedback.
  if (wish.claimState === FREE) return failure('心愿尚未被认领')
  // 0 means not yet rated, which is why 0 isn't an accepted rating and a rating can't be changed
  // later.
  if (wish.satisfaction) return failure('您已评价过')
  wish.satisfaction = satisfaction
  return { ...success, msg: '感谢您的评价' }
}

/** Small wishes of citizens, which volunteers can grant. */
export default {
  'GET practice/cpcapi/wish/getWishList': handleListWithHasNext('cLesseeId userId', findWishes),
  'GET practice/cpcapi/wish/search': handleListWithHasNext('cLesseeId keyword userId', findWishes),
  'GET practice/cpcapi/wish/getMyWishList': handleListWithHasNext('userId', (request) =>
    wishes.filter(({ userId }) => userId === userIdOf(request)).map(toRow),
  ),
  'GET practice/cpcapi/wish/getMyClaimWishList': handleListWithHasNext(
    'volunteerId userId',
    ({ query }) =>
      wishes
        .filter(({ volunteerId }) => query.volunteerId && volunteerId === query.volunteerId)
        .map(toRow),
  ),
  'GET practice/cpcapi/wish/getWishInfo': requirePracticeFields(
    'wishId isShowAll userId',
    ({ query }) => {
      // The full wish is returned, including the feedback that lists leave out. An unknown id
      // gives a success without a wish.
      const wish = findWish(query.wishId)
      return wish ? withSuccess(wish) : success
    },
  ),
  'POST practice/cpcapi/wish/addWish': requirePracticeFields(
    'title content contacts contactNumber region regionFirst regionFirstCode address lesseeId userId',
    addWish,
  ),
  'POST practice/cpcapi/wish/claimWish': requirePracticeFields(
    'wishId claimId volunteerId',
    claimWish,
  ),
  'POST practice/cpcapi/wish/feedbackWish': requirePracticeFields(
    'wishId content volunteerId volunteerName lesseeId userId',
    addFeedback,
  ),
  'POST practice/cpcapi/wish/evaluateWish': requirePracticeFields(
    'wishId satisfaction userId',
    rateWish,
  ),
} satisfies Routes
