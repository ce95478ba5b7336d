/** A post as its author tells it. Words in braces become the edition's own places. */
export interface Told {
  title: string
  content: string
  /** What is to be seen, as kind and subject. */
  cover?: string
  /** How many pictures there are, or which way up the film is; `second` is one behind a picture. */
  files?: number | 'film' | 'upright' | 'second'
  /** Names of topics, separated by `|`. */
  topics?: string
  /** What a vote asks, and its options. */
  vote?: [question: string, ...options: string[]]
  address?: string
  /** Not by one of the phone owners, whose newest posts others may not see. */
  isOthers?: true
  /** 0 when readers may not comment. */
  isOpenComment?: 0
  /** A place or a shop that the life service knows. */
  locationId?: string
  /** Number of its file of a shop's offers. */
  offers?: number
}

type Row = [
  title: string,
  content: string,
  cover?: string,
  files?: Told['files'],
  topics?: string,
  more?: Partial<Told>,
]

const told = (rows: Row[]): Told[] =>
  rows.map(([title, content, cover = '', files = 0, topics = '', more = {}]) => ({
    title,
    content,
    cover,
    files,
    topics,
    ...more,
  }))

/** What is posted in a circle, and what people answer there. */
export interface Talk {
  posts: Told[]
  voices: string[]
}

export const talk = (voices: string, ...posts: Row[]): Talk => ({
  posts: told(posts),
  voices: voices.split(/\s+/),
})

/** What people say anywhere. */
export const VOICES =
  `支持一下 哈哈哈笑到我了 原来不止我一个人这么想 谢谢分享 已经转发到家族群 说得对 写得真好，像在听故事
  明天去看看 第一次留言，来给楼主加油 沙发！ 这条必须上热门 路过，点个赞 生活就该这样 看完心里暖暖的 楼主好人一生平安
  请问具体在哪里呀 我也想去，周末约一个？ 拍得真好`.split(/\s+/)

/** What is said to a comment. */
export const ANSWERS =
  `同感 好的，谢谢告知 在东门那边，走两分钟就到 我昨天也去了 哈哈，一样一样 已经私信你了 这个我知道，要提前一天预约
  下次叫上我 辛苦啦 说得我都心动了`.split(/\s+/)
