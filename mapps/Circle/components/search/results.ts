import { pagesOf } from '#api/answer'
import { getIndexUserList } from '#api/people'
import { getIndexContentList } from '#api/posts'
import { getTopicList } from '#api/topics'

/** What a search finds, each by the words as they were typed. */
export function findBy(keywords: string) {
  const query = () => ({ keywords })
  return {
    posts: pagesOf(getIndexContentList, query),
    topics: pagesOf(getTopicList, query),
    people: pagesOf(getIndexUserList, query),
  }
}
