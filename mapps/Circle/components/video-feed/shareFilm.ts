import { addShareCount, type Post } from '#api/posts'
import { sharePost } from '#components/post/sharing'

/** Passes a film on, and counts that. */
export async function shareFilm(post: Post) {
  sharePost(post, '/pages/video-page/video-page')
  const [, error] = await addShareCount(post.id)
  if (!error) post.shareCount = (post.shareCount ?? 0) + 1
}
