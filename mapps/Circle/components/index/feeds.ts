import { ref } from 'vue'
import { user } from 'kit/user'
import type { PageLoader } from 'kit/widgets/paging'
import { pagesOf } from '#api/answer'
import { getAllContentList, getAroundPostList, getAttentionPostList, type Post } from '#api/posts'
import { getAMapLocation, type Position } from '#phone'

const nothing = { rows: [], more: false }

/** Posts from around the phone, which is asked once each time that the list begins. */
function useNearby() {
  const position = ref<Position>()
  const load: PageLoader<Post> = async (page, size) => {
    if (page === 1) position.value = await getAMapLocation()
    const here = position.value
    return here ? pagesOf(getAroundPostList, () => here)(page, size) : nothing
  }
  return { position, load }
}

/** What the tabs of the index page list. */
export function useFeeds() {
  const nearby = useNearby()
  const followed = pagesOf(getAttentionPostList)
  const tabs = [
    { name: '动态', load: pagesOf(getAllContentList) },
    { name: '附近', load: nearby.load },
    {
      name: '关注',
      load: ((page, size) =>
        user.value.id ? followed(page, size) : Promise.resolve(nothing)) as PageLoader<Post>,
    },
  ]
  return { tabs, position: nearby.position }
}
