import { idOf, minutesAgo } from '../../data/common.ts'
import { APPROVED, WAITING } from '../../data/practice/activities.ts'
import {
  done,
  pagedBriefly,
  practised,
  recordOf,
  sorry,
  textsOf,
} from '../../data/practice/answers.ts'
import { isIn } from '../../data/practice/areas.ts'
import { identities, isNamed, speaksFor } from '../../data/practice/people.ts'
import { picturesOf } from '../../data/practice/uploads.ts'
import {
  CLAIMED,
  feedbackOf,
  findWish,
  FREE,
  REPORTED,
  wishes,
  type Wish,
} from '../../data/practice/wishes.ts'
import { readerOf } from '../../requestFields.ts'
import { Refusal, type Call, type Family } from '../../server.ts'

/** Lists don't tell what volunteers reported. */
const asRow = ({ feedbackList: _feedback, ...wish }: Wish) => wish

const inArea = ({ query }: Call) =>
  wishes
    .filter(({ state, lesseeId }) => state === APPROVED && isIn(query.cLesseeId, lesseeId))
    .filter(({ title }) => isNamed(title, query.keyword))
    .map(asRow)

function add(call: Call) {
  const fileList = picturesOf(call.form.pics)
  if (!readerOf(call)) return new Refusal('请先登录')
  if (!fileList) return new Refusal('图片不存在')
  wishes.unshift({
    ...wishes[0]!,
    ...textsOf(call, 'title', 'content', 'contacts', 'contactNumber', 'region', 'address'),
    ...textsOf(call, 'userName', 'userPortrait', 'lesseeId'),
    id: idOf(`practice/wish/${wishes.length}/new`),
    userId: readerOf(call),
    fileList,
    state: WAITING,
    claimState: FREE,
    satisfaction: 0,
    auditOpinion: '',
    volunteerId: '',
    createTime: minutesAgo(0),
    feedbackList: [],
  })
  return { ...done, msg: '提交成功，请等待审核' }
}

/** The first one who wants to grant a wish does so. */
function claim(call: Call) {
  const { wishId, claimId, volunteerId } = call.form
  const wish = findWish(wishId)
  if (!wish) return new Refusal('心愿不存在')
  if (!speaksFor(call, volunteerId) || identities[String(claimId)]?.vt?.id !== volunteerId) {
    return new Refusal('志愿者与当前用户不符')
  }
  if (wish.userId === claimId) return sorry('不能认领自己的心愿')
  if (wish.state !== APPROVED || wish.claimState !== FREE) return sorry('该心愿已被他人认领')
  Object.assign(wish, { claimState: CLAIMED, volunteerId })
  return { ...done, msg: '认领成功' }
}

function report(call: Call) {
  const { wishId, volunteerId, pics, content } = call.form
  const wish = findWish(wishId)
  const fileList = picturesOf(pics)
  if (!wish) return new Refusal('心愿不存在')
  if (!fileList) return new Refusal('图片不存在')
  if (!speaksFor(call, volunteerId)) return new Refusal('志愿者与当前用户不符')
  if (wish.volunteerId !== volunteerId) return sorry('您未认领该心愿')
  if (wish.claimState !== CLAIMED) return sorry('反馈已提交，请勿重复提交')
  const { volunteerName: userName, volunteerPortrait: headImg } = textsOf(
    call,
    'volunteerName',
    'volunteerPortrait',
  )
  wish.feedbackList.push(feedbackOf({ userName, headImg }, String(content), fileList))
  wish.claimState = REPORTED
  return { ...done, msg: '提交成功，请等待审核' }
}

function rate(call: Call) {
  const wish = findWish(call.form.wishId)
  const satisfaction = Number(call.form.satisfaction)
  if (!wish || wish.userId !== readerOf(call)) return new Refusal('心愿不存在')
  if (![1, 2, 3, 4, 5].includes(satisfaction)) return new Refusal('满意度不正确')
  if (wish.claimState === FREE) return sorry('心愿尚未被认领')
  if (wish.satisfaction) return sorry('您已评价过')
  wish.satisfaction = satisfaction
  return { ...done, msg: '感谢您的评价' }
}

/** Small wishes that volunteers grant. */
export default {
  'GET practice/cpcapi/wish/getWishList': pagedBriefly('cLesseeId userId', inArea),
  'GET practice/cpcapi/wish/search': pagedBriefly('cLesseeId keyword userId', inArea),
  'GET practice/cpcapi/wish/getMyWishList': pagedBriefly('userId', (call) =>
    wishes.filter(({ userId }) => userId === readerOf(call)).map(asRow),
  ),
  'GET practice/cpcapi/wish/getMyClaimWishList': pagedBriefly('volunteerId userId', ({ query }) =>
    wishes.filter((wish) => query.volunteerId && wish.volunteerId === query.volunteerId).map(asRow),
  ),
  'GET practice/cpcapi/wish/getWishInfo': practised('wishId isShowAll userId', ({ query }) => {
    const wish = findWish(query.wishId)
    return wish ? recordOf(wish) : done
  }),
  'POST practice/cpcapi/wish/addWish': practised(
    'title content contacts contactNumber region regionFirst regionFirstCode address lesseeId userId',
    add,
  ),
  'POST practice/cpcapi/wish/claimWish': practised('wishId claimId volunteerId', claim),
  'POST practice/cpcapi/wish/feedbackWish': practised(
    'wishId content volunteerId volunteerName lesseeId userId',
    report,
  ),
  'POST practice/cpcapi/wish/evaluateWish': practised('wishId satisfaction userId', rate),
} satisfies Family
