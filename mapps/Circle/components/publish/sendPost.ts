import { listOf } from 'kit/api/responses'
import { isOutcomeUnknown } from 'kit/http'
import { user } from 'kit/user'
import {
  getUserCityContentList,
  saveOrdinaryContent,
  saveOrdinaryContentJSON,
  updateOrdinaryContent,
  updateOrdinaryContentJSON,
  type PostForm,
} from '#api/posts'

/**
 * Sends the post that a form holds. One that was saved although its answer was lost is changed by the
 * next try, where people have written on.
 */
export function createSender(asJson: boolean) {
  const save = asJson ? saveOrdinaryContentJSON : saveOrdinaryContent
  const update = asJson ? updateOrdinaryContentJSON : updateOrdinaryContent
  /** Posts that may have been saved. Their files tell them from others. */
  const lost: PostForm[] = []
  let savedId: string | undefined

  /** Looks among the author's own posts; tells whether one is there, unless they can't be had. */
  async function findSaved() {
    const query = { pageNum: 1, pageSize: 10, userId: user.value.id!, state: '' as const }
    const posts = await listOf(getUserCityContentList(query))
    const fileIds = lost.flatMap((post) => post.fileIds.split(','))
    savedId = posts?.find(({ files }) => files?.some(({ id = '' }) => fileIds.includes(id)))?.id
    return posts && !!savedId
  }

  return {
    async send(post: PostForm) {
      const id = post.id ?? savedId
      if (id) return update({ ...post, id })
      const result = await save(post)
      if (isOutcomeUnknown(result[1])) lost.push(post)
      return result
    },
    /** Whether the server has it as it is now; nothing when that can't be had. */
    async wasReceived(post: PostForm) {
      if (!lost.length || savedId) return false // a change that comes twice does no harm
      const isSaved = await findSaved()
      return isSaved && lost.length === 1 && JSON.stringify(lost[0]) === JSON.stringify(post)
    },
  }
}
