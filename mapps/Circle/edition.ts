/** How the community runs at a media centre: most have the current edition, some still the older one. */
interface Edition {
  /** Route of the start page. */
  home: string
  /** Routes that only the other edition has. */
  lacks: RegExp
  /** Posts with films open in a feed of films. */
  hasVideoFeed: boolean
  /** People have their pages in the news client, not here. */
  peopleInNews: boolean
  /** Posts say whether an office or an expert wrote them. */
  showsAuthors?: boolean
  /** A finger can put the button for new posts elsewhere. */
  hasDragButton?: boolean
  /** The host gives points for posts, comments, praises and shares. */
  awardsPoints: boolean
  /** What the reader follows and praised is asked for by GET. */
  getsMarks?: boolean
  /** The server, where it isn't the one that the host or the page's own address names. */
  server?: string
}

const EDITIONS: Record<string, Edition> = {
  current: {
    home: '/pages/index/cloud',
    lacks: /^\/pages\/(pai|tour)\//i,
    hasVideoFeed: true,
    peopleInNews: true,
    awardsPoints: true,
  },
  older: {
    home: '/pages/index/index',
    lacks: /^\/pages\/(index\/cloud|publish\/activePublish|activeList|video-page)\b/i,
    hasVideoFeed: false,
    peopleInNews: false,
    showsAuthors: true,
    hasDragButton: true,
    awardsPoints: false,
    getsMarks: true,
    server: import.meta.env.VITE_COMMUNITY_SERVER,
  },
}

/** Which one runs stands in the page itself: the build puts it there, and a publisher may change it. */
export const edition = EDITIONS[document.documentElement.dataset.edition ?? ''] ?? EDITIONS.current!
