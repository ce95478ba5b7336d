/** The start page of most, which comes along with the app's view. */
export const START = '/pages/index/cloud'

/** What the start page shows among its posts, and where it's published. */
export const LIVES = { columnCode: 'hide_ydsq', pageNum: 1, pageSize: 6 }
export const SLIDES = '/json/city/carousel_2.json'
/** Cards among the posts, by their names. */
export const CARDS = {
  记者发现: '/json/media/group/jzh.json',
  节目推荐: '/json/media/broadcast/broadcast.json',
  圈友发现: '/json/city/userPostRank.json',
}
