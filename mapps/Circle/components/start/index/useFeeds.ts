import { computed, ref, watch, type Ref } from 'vue'
import { createPageLoader } from 'kit/api/responses'
import { position } from 'kit/host/position'
import { keepErrorListener } from 'kit/http'
import type { PageLoader } from 'kit/lists/usePaging'
import { user } from 'kit/user'
import { getAllContentList, getAroundPostList, getAttentionPostList, type Post } from '#api/posts'
import { useFollowedPages } from '#components/follow/useFollowedPages'
import { usePublished } from '#components/post/published'
import { useNearby } from '#nearby'

export interface List {
  reload: () => Promise<void>
  refresh: () => Promise<void>
}

/** Posts from around the phone, which is asked each time that the list begins. */
function useAround(begin: () => unknown) {
  const { isLost, findPlace } = useNearby(begin)
  let isWanted = false
  const find = createPageLoader(getAroundPostList, {
    query() {
      const { latitude, longitude } = position.value!
      return { latitude, longitude }
    },
  })
  const load: PageLoader<Post> = async (page, size) => {
    const goOn = keepErrorListener()
    if (page === 1) await findPlace(isWanted)
    isWanted = false
    return position.value ? goOn(() => find(page, size)) : []
  }
  /** The reader wants to see them, whatever they told the phone before. */
  function lookAround() {
    isWanted = true
    begin()
  }
  return { isLost, load, lookAround }
}

const [LATEST, AROUND, FOLLOWED] = [0, 1, 2]

/**
 * Returns the tabs of the index page, each with the function that loads its posts.
 *
 * @param list the list that shows the posts of the selected tab
 * @param posts the rows of that list
 */
export function useFeeds(list: Ref<List | null>, posts: Ref<Post[]>) {
  const active = ref(LATEST)
  const showLatest = () =>
    active.value === LATEST ? list.value!.refresh() : (active.value = LATEST)
  const withPublished = usePublished(showLatest)

  const around = useAround(() => active.value === AROUND && list.value!.reload())

  const findFollowed = useFollowedPages(
    'userFollowUserList',
    posts,
    createPageLoader(getAttentionPostList),
  )
  const loadFollowed: PageLoader<Post> = async (page, size) =>
    user.value.id ? findFollowed(page, size) : []
  // After other changes of the user, the page mounts the list again.
  watch(
    () => user.value.id,
    (_, previousId) => {
      if (!previousId && active.value === FOLLOWED) list.value!.reload()
    },
  )

  const tabs = [
    { name: '动态', load: withPublished(createPageLoader(getAllContentList)) },
    { name: '附近', load: around.load },
    { name: '关注', load: loadFollowed },
  ]
  return {
    tabs,
    active,
    lookAround: around.lookAround,
    tab: computed(() => tabs[active.value]!),
    /** What has to be done before the tab lists anything. */
    missing: computed(() => {
      if (active.value === AROUND && around.isLost.value) return 'place'
      return active.value === FOLLOWED && 'circles'
    }),
  }
}
