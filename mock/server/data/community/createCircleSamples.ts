/** A sample post. Its texts can contain placeholders such as `{park}` for the edition's own places. */
export interface SamplePost {
  title: string
  content: string
  /** Subject of the images, such as `town/school`. */
  cover?: string
  /** Number of images, or the type of video. */
  files?: number | 'video' | 'portraitVideo' | 'imageAndVideo'
  /** Names of topics, separated by `|`. */
  topics?: string
  vote?: [question: string, ...options: string[]]
  address?: string
  /**
   * Set if the author must not be one of the mock phone's users. Some of their newest posts aren't
   * approved, so nobody else can see them.
   */
  hasOtherAuthor?: true
  /** 0 if users can't comment on the post. */
  isOpenComment?: 0
  /** Id of a place or shop to which the post refers. */
  locationId?: string
  /** Number of the file with the offers of a shop, such as 1 for `offers/1.json`. */
  offersFileNumber?: number
}

type SampleRow = [
  title: string,
  content: string,
  cover?: string,
  files?: SamplePost['files'],
  topics?: string,
  more?: Partial<SamplePost>,
]

export interface CircleSamples {
  posts: SamplePost[]
  /** Texts of comments that suit the posts of this circle. */
  comments: string[]
}

/** @param comments texts of comments, separated by white space. The texts themselves contain no spaces */
export const createCircleSamples = (comments: string, ...posts: SampleRow[]): CircleSamples => ({
  posts: posts.map(([title, content, cover = '', files = 0, topics = '', more = {}]) => ({
    title,
    content,
    cover,
    files,
    topics,
    ...more,
  })),
  comments: comments.split(/\s+/),
})
