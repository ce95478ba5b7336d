import type { Slide } from '#api/hot'

/** How the two variants of the page differ. */
export const VARIANTS = {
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

export type VariantName = keyof typeof VARIANTS
