import { share, type ShareCard } from 'kit/app/share'
import { isVideoFile } from 'kit/community/types'
import { escapeStrayBrackets } from 'kit/html/markup'
import type { Post } from '#api/posts'
import { shareLink } from '#links'
import { addClientIntegral } from '#phone'

/** How a post looks where it is shared; the link opens it on the page with that path. */
export async function shareCardOf(post: Post, path: string): Promise<ShareCard> {
  const [file] = post.files ?? []
  return {
    title: escapeStrayBrackets(post.title),
    desc: escapeStrayBrackets(post.content ?? ''),
    link: await shareLink(path, { id: post.id }),
    imgUrl: (file && (isVideoFile(file) ? file.coverImg : file.path_s)) ?? '',
  }
}

export async function sharePost(post: Post, path: string) {
  share(await shareCardOf(post, path))
  addClientIntegral('cityshare')
}
