import { shallowRef, watch } from 'vue'
import { onPageShow } from 'kit/pages'
import { useOptimisticToggle } from 'kit/submission/useOptimisticToggle'
import { addPraise, delPraise, getUserFollowLikeList, type Praised } from '#api/community'
import { noted } from '#api/noted'
import { refreshWhileIncomplete } from '#components/page/blockLoad'
import { user } from '#reader'

/** Ids of the posts that the reader has praised. Every card reads them here: one post may stand in several lists. */
const praised = shallowRef(new Set<string>())
/** Changes of the reader's own, of which an answer that is under way may not know. */
let changes = 0

/** Nobody sees what somebody else praised. */
watch(
  () => user.value.id,
  () => {
    praised.value = new Set()
  },
  { flush: 'sync' },
)

async function findPraised() {
  const [answer] = await noted('usePraiseSync: 点赞状态刷新失败', getUserFollowLikeList())
  return answer && new Set((answer.praiseContentList ?? []).map(String))
}

/** Loads the user's likes again. Returns whether they are known now. */
async function readPraised(): Promise<boolean> {
  const [reader, known] = [user.value.id, changes]
  const found = reader ? await findPraised() : new Set<string>()
  if (!found || reader !== user.value.id) return false
  if (known !== changes) return readPraised()
  praised.value = found
  return true
}

function note(id: string, does: boolean) {
  changes++
  const others = Array.from(praised.value).filter((one) => one !== id)
  praised.value = new Set(does ? [...others, id] : others)
}

/** The reader's praise of a post. */
export function usePraise(post: () => Praised) {
  const id = () => String(post().id)
  const isOn = () => praised.value.has(id())
  return useOptimisticToggle({
    key: () => `praise post ${id()}`,
    isOn,
    count() {
      const { praiseCount, isPraised = isOn() } = post()
      return (Number(praiseCount) || 0) + Number(isOn()) - Number(isPraised)
    },
    save(does) {
      post().isPraised ??= !does
      return (does ? addPraise : delPraise)(id())
    },
    fetchState: async () => (await findPraised())?.has(id()),
    updateRecord: (does) => note(id(), does),
  })
}

/** Updates which posts the user has liked: when the page is shown again, the list changes or the user does. */
export function usePraiseSync(getList: () => Praised[]) {
  const isIncomplete = refreshWhileIncomplete(refreshUserPraiseState)

  async function refreshUserPraiseState() {
    const posts = getList()
    if (!posts.length) return
    isIncomplete.value = !(await readPraised())
    if (isIncomplete.value) return
    // Their counts hold what the reader had praised when they came.
    for (const post of posts) post.isPraised ??= praised.value.has(String(post.id))
  }

  onPageShow(refreshUserPraiseState)
  watch(getList, refreshUserPraiseState)
  watch(
    () => user.value.id,
    () => {
      for (const post of getList()) post.isPraised = undefined
      refreshUserPraiseState()
    },
  )
}
