import { ref } from 'vue'
import { pagesOf } from 'kit/answer'
import { user } from 'kit/user'
import type { PageLoader } from 'kit/widgets/paging'
import { getAllContentList, getAroundPostList, getAttentionPostList, type Post } from '#api/posts'
import { getAMapLocation, type Position } from '#phone'

/** Posts from around the phone, which is asked once each time that the list begins. */
function useNearby() {
  const position = ref<Position>()
  const find = pagesOf(getAroundPostList, { query: () => position.value! })
  const load: PageLoader<Post> = async (page, size) => {
    if (page === 1) position.value = await getAMapLocation()
    return position.value ? find(page, size) : []
  }
  return { position, load }
}

/** What the tabs of the index page list. */
export function useFeeds() {
  const nearby = useNearby()
  const findFollowed = pagesOf(getAttentionPostList)
  const loadFollowed: PageLoader<Post> = async (page, size) =>
    user.value.id ? findFollowed(page, size) : []
  const tabs = [
    { name: '动态', load: pagesOf(getAllContentList) },
    { name: '附近', load: nearby.load },
    { name: '关注', load: loadFollowed },
  ]
  return { tabs, position: nearby.position }
}
