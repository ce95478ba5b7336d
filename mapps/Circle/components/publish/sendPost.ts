import type { HttpFailure } from 'kit/http'
import { user } from 'kit/user'
import {
  getUserCityContentList,
  saveOrdinaryContent,
  saveOrdinaryContentJSON,
  updateOrdinaryContent,
  updateOrdinaryContentJSON,
  type PostForm,
} from '#api/posts'

/** Sends a post so that there is never a second one of it; gives why that failed. */
export function createSender(asJson: boolean) {
  const save = asJson ? saveOrdinaryContentJSON : saveOrdinaryContent
  const update = asJson ? updateOrdinaryContentJSON : updateOrdinaryContent
  /** Files of posts that may have been saved: the answer was lost. They tell such a post from others. */
  const uncertain: string[] = []

  /** Looks among the author's own posts for one that was saved after all. */
  async function findSaved(): Promise<[id: string | undefined, error?: HttpFailure]> {
    if (!uncertain.length) return [undefined]
    const query = { pageNum: 1, pageSize: 10, userId: user.value.id!, state: '' as const }
    const [answer, error] = await getUserCityContentList(query)
    const saved = answer?.list?.find(({ files }) =>
      files?.some(({ id = '' }) => uncertain.includes(id)),
    )
    return [saved?.id, error]
  }

  return async (post: PostForm): Promise<HttpFailure | undefined> => {
    const [savedId, unknown] = await findSaved()
    if (unknown) return unknown
    const id = post.id ?? savedId
    const [, error] = id ? await update({ ...post, id }) : await save(post)
    if (id || !error || error.status !== undefined) return error
    uncertain.push(...post.fileIds.split(','))
    return (await findSaved())[0] ? undefined : error
  }
}
