import { inject, provide } from 'vue'
import { router } from '#router'
import { openPage } from '#utils/addresses'

/** How the two variants of these pages differ. */
export const VARIANTS = {
  standard: {
    folder: '/pages/lian-bo' as const,
    /** A tab for each programme, below a title bar. The other variant shows one programme alone. */
    hasTabs: true,
    /** What was watched enters the history, and a link can go on with it. */
    keepsHistory: true,
    /** Whether iPhones play it in the page, and not on the whole screen. */
    playsInline: false,
    /** After the end a player offers everything as at the beginning. */
    beginsAgain: false,
    /** What the host counts once something was watched for a while. */
    counted: ['view_video', 'tv_online_time'],
    open: (route: `/${string}`) => router.push(route),
  },
  jastel: {
    folder: '/pages/jastel-dianshi' as const,
    hasTabs: false,
    keepsHistory: false,
    playsInline: true,
    beginsAgain: true,
    counted: ['view_video'],
    open: (route: `/${string}`) => openPage(route),
  },
}

export type VariantName = keyof typeof VARIANTS
export type Variant = (typeof VARIANTS)[VariantName]

/** Called by a page for all that stands on it. */
export function provideVariant(name: VariantName) {
  provide<Variant>('simulcastVariant', VARIANTS[name])
  return VARIANTS[name]
}

export const useVariant = () => inject<Variant>('simulcastVariant')!
