import { effectScope, reactive, ref, shallowRef, watch } from 'vue'
import { listOf } from 'kit/api/responses'
import { retryInBackground } from 'kit/loading/retryInBackground'
import { useLoad } from 'kit/loading/useLoad'
import { isAppVisible } from 'kit/pages'
import { user } from 'kit/user'
import { getMyJoinPlateList } from '#api/circles'
import { getUserFollowLikeList } from '#api/people'

const nothing = () => ({
  userFollowUserList: [] as string[],
  userFollowTopicList: [] as string[],
  userPraiseContentList: [] as string[],
  userPraiseCommentList: [] as string[],
  myJoinCircleList: [] as string[],
})

export type Marks = ReturnType<typeof nothing>

/**
 * Ids of what the reader follows, praised and joined. Every card, list and page reads them here, so
 * that all agree.
 */
export const circleStore: Marks = reactive(nothing())

/** Whether the server has said which circles the reader joined. */
export const areCirclesKnown = ref(false)

/**
 * Posts that the reader has praised in another window, or doesn't praise any more. Their records here count
 * as they did before.
 */
export const praisedElsewhere = shallowRef<string[]>([])
let arePraisesKnown = false

function comparePraises(before: string[], after: string[]) {
  const differ = [...before, ...after].filter((id) => !before.includes(id) || !after.includes(id))
  if (arePraisesKnown) praisedElsewhere.value = differ
  arePraisesKnown = true
}

/** Changes of the reader's own, of which an answer that is under way may not know. */
let changes = 0

/** Takes in one thing that the reader did, or took back. */
export function setMark(list: keyof Marks, id: string, does: boolean) {
  changes++
  const others = circleStore[list].filter((one) => one !== id)
  circleStore[list] = does ? [...others, id] : others
}

/** Asks for the marks; gives the lists that could be had. */
async function readMarks(): Promise<Partial<Marks>> {
  const [[likes], joined] = await Promise.all([
    getUserFollowLikeList(),
    listOf(getMyJoinPlateList()),
  ])
  return {
    ...(likes && {
      userFollowUserList: likes.attentionUserList ?? [],
      userFollowTopicList: likes.attentionTopicList ?? [],
      userPraiseContentList: likes.praiseContentList ?? [],
      userPraiseCommentList: likes.praiseCommentList ?? [],
    }),
    ...(joined && { myJoinCircleList: joined.map(({ id }) => id) }),
  }
}

/** Whether the server has such a mark; nothing when it doesn't say. */
export const findMark = async (list: keyof Marks, id: string) =>
  (await readMarks())[list]?.includes(id)

/** Loads the marks of the user. Returns `undefined` if some of them couldn't be loaded. */
async function loadMarks(): Promise<true | undefined> {
  const reader = user.value.id
  if (!reader) return true
  const known = changes
  const found = await readMarks()
  if (reader !== user.value.id) return
  if (known !== changes) return loadMarks()
  const { userPraiseContentList: before } = circleStore
  Object.assign(circleStore, found)
  if (found.userPraiseContentList) comparePraises(before, found.userPraiseContentList)
  if (found.myJoinCircleList) areCirclesKnown.value = true
  if (Object.keys(found).length === Object.keys(circleStore).length) return true
}

const { state, reload } = effectScope(true).run(() => {
  const marksLoad = useLoad(loadMarks)
  retryInBackground(marksLoad)
  return marksLoad
})!

/**
 * Loads the marks again at once if they failed to load. Call it before you show some: the user may have tapped
 * "retry" on the page.
 */
export function completeMarks() {
  if (state.value === 'failed') reload()
}

/** Nobody sees what somebody else marked. */
watch(
  () => user.value.id,
  () => {
    Object.assign(circleStore, nothing())
    areCirclesKnown.value = false
    arePraisesKnown = false
  },
  { flush: 'sync' },
)
// The user may have changed marks in another window or on another phone.
// `isAppVisible` needs a getter: with a shallow ref among several sources, the callback also runs if `user` is set
// to the same user again.
watch([() => user.value.id, () => isAppVisible.value], ([, isVisible]) => isVisible && reload())
