import type { Edition } from '../../../editions.ts'
import { authorOf, done, listOf, splitIds, wholeList } from '../../data/community/answers.ts'
import {
  circlesOf,
  countMembers,
  facesOf,
  findCircle,
  joinedBy,
  type Circle,
} from '../../data/community/circles.ts'
import { approvedOf } from '../../data/community/posts.ts'
import { personal, readerOf, signedWith } from '../../requestFields.ts'
import { Refusal, type Call, type Family } from '../../server.ts'
import { signed } from '../../signature.ts'

const missing = new Refusal('兴趣圈不存在')

/** How many posts a circle shows of itself. */
const LATEST = 5

const postsIn = (site: Edition, { id }: Circle) =>
  approvedOf(site).filter(({ plateId }) => plateId === id)

const shown = (site: Edition) => (circle: Circle) => {
  const { members, strangers, isPushed, ...record } = circle
  return {
    ...record,
    userNum: countMembers(circle),
    contentNum: postsIn(site, circle).length,
    headImgList: facesOf(site, members),
  }
}

const withPosts = (site: Edition) => (circle: Circle) => ({
  ...shown(site)(circle),
  contentList: postsIn(site, circle)
    .slice(0, LATEST)
    .map(({ id, title, userId, publishTime }) => ({
      id,
      title,
      publishTime,
      ...authorOf(site, userId),
    })),
})

const join = (does: boolean) =>
  personal((call) => {
    const circle = findCircle(call.site!, call.form.plateIds)
    if (!circle) return missing
    if (does) circle.members.add(readerOf(call))
    else circle.members.delete(readerOf(call))
    return done
  })

function tellCircle({ site, form }: Call) {
  const circle = findCircle(site!, form.id)
  return circle ? { ...done, obj: shown(site!)(circle) } : missing
}

function countVisit({ site, form }: Call) {
  const circle = findCircle(site!, form.id)
  if (!circle) return missing
  circle.visitCount++
  return done
}

const PAGE = 'pageNum pageSize'

/** The circles of the community, in which people with a common interest meet. */
export default {
  'POST /cityapi/plate/getPlateList': signedWith(PAGE, ({ site, form }) =>
    listOf(circlesOf(site!), form, shown(site!)),
  ),
  'POST /cityapi/plate/getPlateContentList': signedWith(PAGE, ({ site, form }) =>
    listOf(circlesOf(site!), form, withPosts(site!)),
  ),
  'POST /cityapi/plate/getHotPlateList': signed(({ site }) =>
    wholeList(
      circlesOf(site!)
        .filter(({ isPushed }) => isPushed)
        .map(shown(site!)),
    ),
  ),
  'POST /cityapi/plate/batchGetPlateInfo': signedWith('ids', ({ site, form }) =>
    wholeList(
      splitIds(form.ids)
        .flatMap((id) => findCircle(site!, id) ?? [])
        .map(shown(site!)),
    ),
  ),
  'POST /cityapi/plate/getPlateListByUser': signed(
    personal((call) => wholeList(joinedBy(call.site!, readerOf(call)).map(shown(call.site!)))),
  ),
  'POST /cityapi/plate/getPlateDetail': signedWith('id', tellCircle),
  'POST /cityapi/plate/updateVisit': signedWith('id', countVisit),
  'POST /cityapi/plate/relatePlate': signedWith('plateIds', join(true)),
  'POST /cityapi/plate/cancelRelatePlate': signedWith('plateIds', join(false)),
} satisfies Family
