/** A sample post. Its texts can contain placeholders such as `{park}` for the edition's own places. */
export interface SamplePost {
  title: string
  content: string
  /** Kind and subject of the images, such as `town/school`. */
  cover?: string
  /** Number of images, or the kind of video. */
  files?: number | 'video' | 'portraitVideo' | 'imageAndVideo'
  /** Names of topics, separated by `|`. */
  topics?: string
  vote?: [question: string, ...options: string[]]
  address?: string
  /**
   * Set if the author must not be one of the mock phone's users. Some of the newest posts of those users
   * aren't approved, so nobody else would see the post.
   */
  hasOtherAuthor?: true
  /** 0 if comments are disabled. */
  isOpenComment?: 0
  /** Id of a place or shop in the local life service. */
  locationId?: string
  /** Number in the name of the file with a shop's offers: `offers/<number>.json`. */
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
