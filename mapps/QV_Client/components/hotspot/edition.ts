import type { Slide } from '#api/mp'

/** How the two editions of the page differ. */
export const EDITIONS = {
  standard: {
    /** Beside the hottest posts: the hottest accounts, and what is read where the reader is. */
    hasHeatTab: false,
    hasThemes: true,
    hasBack: false,
    linkOf: ({ linkUrl, url }: Slide) => linkUrl || url,
    moreAccounts: '/pages/mediaNew/moreAttention/index?isTop=true',
  },
  nrdl: {
    hasHeatTab: true,
    hasThemes: false,
    hasBack: true,
    linkOf: ({ linkUrl }: Slide) => linkUrl,
    moreAccounts: '/pages/mediaNew/moreAttention/index',
  },
}

export type EditionName = keyof typeof EDITIONS
