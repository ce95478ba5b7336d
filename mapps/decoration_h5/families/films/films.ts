import { ContentType } from 'kit/news/contentTypes'
import type { NewsRecord } from '#api/channels'

/** As many as a block shows at most. */
const MOST = 10

/** The films of a channel that have a cover. */
export const filmsOf = (list: NewsRecord[]): NewsRecord[] =>
  list
    .flatMap((film) => {
      const cover = film.data?.mCoverImg_s || film.data?.mCoverImg1_s
      if (film.contentType !== ContentType.VIDEO || !cover) return []
      return { ...film, data: { ...film.data, mCoverImg_s: cover } }
    })
    .slice(0, MOST)
