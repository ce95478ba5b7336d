/*
 * Ties an article's praise and collect marks to one optimistic toggle, with `KINDS` supplying the
 * flag, the calls and the access check for each.
 */
import { useOptimisticToggle } from 'kit/submission/useOptimisticToggle'
import { waitForUser } from 'kit/user'
import { getNewsDetail, type ArticleDetail } from '#api/news'
import { addCollect, addPraise, cancelCollect, cancelPraise } from '#api/user'

const KINDS = {
  praise: {
    flag: 'isPraise',
    add: addPraise,
    cancel: cancelPraise,
    enter: waitForUser, // guests can like contents, too
  },
  collect: { flag: 'isCollect', add: addCollect, cancel: cancelCollect, enter: undefined },
} as const

/** What a reader does with an article by a tap. */
export function useArticleMark(
  kind: keyof typeof KINDS,
  id: () => string,
  article: () => ArticleDetail | undefined,
) {
  const { flag, add, cancel, enter } = KINDS[kind]
  // Until the article is there, its content type is sent as 0.
  const query = () => ({ id: id(), contentType: article()?.contentType ?? 0 })
  return useOptimisticToggle({
    // The kind is part of the key, so praising and collecting one article stay apart.
    key: () => `${kind} ${id()}`,
    isOn: () => article()?.[flag] === 1,
    count: () => article()?.praiseCount,
    save: (does) => (does ? add : cancel)(id(), query().contentType),
    async fetchState() {
      const [found] = await getNewsDetail(query())
      // Without a record this gives no boolean, so a failed request doesn't pass for "off".
      return found && found[flag] === 1
    },
    requireAccess: enter,
  })
}
