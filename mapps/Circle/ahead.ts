import { ahead } from 'kit/ahead'
import { getJsonData } from '#api/files'
import { getLiveListByColumnCode } from '#api/lives'
import { getAllContentList } from '#api/posts'

/** What the start page's posts wait for. */
export const posts = ahead(getAllContentList)
export const lives = ahead(getLiveListByColumnCode)
export const files = ahead(getJsonData)

export const LIVES = { columnCode: 'hide_ydsq', pageNum: 1, pageSize: 6 }
export const SLIDES = '/json/city/carousel_2.json'
/** Cards among the posts, by their names. */
export const CARDS = {
  记者发现: '/json/media/group/jzh.json',
  节目推荐: '/json/media/broadcast/broadcast.json',
  圈友发现: '/json/city/userPostRank.json',
}

/** Asks for it while the code of the page is on the way. */
export function askForStart() {
  posts.send({ pageNum: 1, pageSize: 10 })
  lives.send(LIVES)
  for (const file of [SLIDES, ...Object.values(CARDS)]) files.send(file)
}
