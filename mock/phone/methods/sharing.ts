/*
 * Hands a page's share card straight to the share sheet.
 */
import { openShareSheet, type ShareCard } from '../screens/shareSheet'
import type { HostMethods } from './index'

export default {
  showShareMenu: (card: ShareCard) => openShareSheet(card),
} satisfies HostMethods
