import { times } from '../../times.ts'
import { hashId, imageUrl, minutesAgo } from '../common.ts'
import { people } from '../people.ts'
import { APPROVED } from './activities.ts'
import { districtAt, publicPageUrl } from './areas.ts'
import { teams } from './people.ts'

const REPORTS: [title: string, content: string, scene: string][] = [
  ['重阳节，我们给爷爷奶奶包了饺子', '<p>韭菜馅最受欢迎。</p><p>&nbsp;</p>', 'food/noodles'],
  ['把旧书送到山里去', '三百本书，走了两个小时山路。', 'landscape/village'],
  ['清理河道的第十个周末', '<b>水清了</b>，白鹭也回来了。', 'landscape/lake'],
  ['广场上的理论课', '板凳一摆，就是课堂。', 'city/street'],
]

/** Numbers of images in the first five reports. The next five reports have the same numbers, and so on. */
const IMAGE_COUNTS = [1, 2, 12, 3, 0]

function createReport(kind: 'show' | 'plan', index: number) {
  const id = hashId(`practice/${kind}/${index}`)
  const area = districtAt(index)
  const [title, content, scene] = REPORTS[index % REPORTS.length]!
  const team = teams[index % teams.length]!
  const imageHeight = index % 2 ? 1000 : 600
  // The platform doesn't know the size of some images.
  const imageSize = index % 3 === 2 ? {} : { width: 800, height: imageHeight }
  return {
    id,
    title,
    content,
    lesseeId: area.lesseeId,
    objId: team.id,
    objName: team.name,
    userPortrait: '',
    fileList: times(IMAGE_COUNTS[index % IMAGE_COUNTS.length]!, (imageIndex) => ({
      id: `${id}-${imageIndex}`,
      ...imageSize,
      path_s: imageUrl(scene, `${kind}${index}-${imageIndex}`, 800, imageHeight),
    })) as object[],
    createTime: minutesAgo(30 + index * 420),
    state: APPROVED,
    url:
      index % 2
        ? publicPageUrl('show-detail', `id=${id}${kind === 'plan' ? '&isPlan=1' : ''}`)
        : '',
    likerIds: new Set(people.slice(3, 3 + (index % 5)).map((person) => person.id)),
  }
}

/** Shows: reports of teams and organisations on what they have done. */
export const shows = times(100, (index) => createReport('show', index))
/** Plans: what teams are going to do. They have the same fields as shows. */
export const plans = times(24, (index) => createReport('plan', index))
export type Show = (typeof shows)[number]

/**
 * Returns a team's report (`Show`) or plan in the form used in responses: without its review state, but with
 * the number of likes and whether this user likes it.
 */
export const toShowResponse = (userId: string, { likerIds, state: _state, ...show }: Show) => ({
  ...show,
  praiseNum: likerIds.size,
  isPraise: likerIds.has(userId) ? 1 : 0,
})

/** Adds or removes a user's like. Returns the new number of likes. */
export function setLiked(
  { likerIds }: { likerIds: Set<string> },
  userId: string,
  isLiked: boolean,
) {
  if (isLiked) likerIds.add(userId)
  else likerIds.delete(userId)
  return likerIds.size
}
