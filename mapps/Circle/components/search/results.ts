import { createPageLoader } from 'kit/api/responses'
import { getIndexUserList } from '#api/people'
import { getIndexContentList } from '#api/posts'
import { getTopicList } from '#api/topics'

/** What a search finds, each by the words as they were typed. */
export function findBy(keywords: string) {
  const asked = { query: () => ({ keywords }) }
  return {
    posts: createPageLoader(getIndexContentList, asked),
    topics: createPageLoader(getTopicList, asked),
    people: createPageLoader(getIndexUserList, asked),
  }
}
