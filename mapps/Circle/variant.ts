/** How the community is built for a media centre: most have the current variant, some still the older one. */
interface Variant {
  /** Route of the start page. */
  home: string
  /** Routes that only the other variant has. */
  lacks: RegExp
  /** The index page has tabs for what is near and for whom the reader follows. */
  hasFeedTabs: boolean
  /** Posts with films open in a feed of films. */
  hasVideoFeed: boolean
  /** People post for activities, too. */
  hasActivities?: boolean
  /** People have their pages in the news client, not here. */
  peopleInNews: boolean
  /** Posts say whether an office or an expert wrote them. */
  showsAuthors?: boolean
  /** Rankings and topics open in windows of their own. */
  opensTopicsInWindows?: boolean
  /** Topics are also ranked by what concerns the reader. */
  hasPersonalRank?: boolean
  /** A finger can put the button for new posts elsewhere. */
  hasDragButton?: boolean
  /** Posts can be shared from the bar below them. */
  hasShareButton?: boolean
  /** The time that a post names. */
  postTime: 'createtime' | 'publishTime'
  /** Circle that its posts don't name. */
  unnamedCircle?: string
  /** The host gives points for posts, comments, praises and shares. */
  awardsPoints: boolean
  /** The host lets people choose another cover for a film. */
  canEditCovers?: boolean
  /**
   * Posts travel as forms and don't tell where they were written; the topics offered for them are those
   * of all circles.
   */
  hasPlainPosts?: boolean
  /** What the reader follows and praised is asked for by GET. */
  getsMarks?: boolean
  /** The server, where it isn't the one that the host or the page's own address names. */
  server?: string
}

const VARIANTS: Record<string, Variant> = {
  current: {
    home: '/pages/index/cloud',
    lacks: /^\/pages\/(pai|tour)\//i,
    hasFeedTabs: true,
    hasVideoFeed: true,
    hasActivities: true,
    canEditCovers: true,
    peopleInNews: true,
    hasShareButton: true,
    postTime: 'createtime',
    awardsPoints: true,
  },
  older: {
    home: '/pages/index/index',
    lacks: /^\/pages\/(index\/cloud|publish\/activePublish|activeList|video-page)\b/i,
    hasFeedTabs: false,
    hasVideoFeed: false,
    peopleInNews: false,
    postTime: 'publishTime',
    unnamedCircle: import.meta.env.VITE_CIRCLE_SNAPSHOTS,
    showsAuthors: true,
    opensTopicsInWindows: true,
    hasPersonalRank: true,
    hasDragButton: true,
    awardsPoints: false,
    hasPlainPosts: true,
    getsMarks: true,
    server: import.meta.env.VITE_COMMUNITY_SERVER,
  },
}

/** Which one runs stands in the page itself: the build puts it there, and a publisher may change it. */
export const variant = VARIANTS[document.documentElement.dataset.variant ?? ''] ?? VARIANTS.current!
