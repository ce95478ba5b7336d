import { openShare, type Card } from '../screens/share'
import type { Methods } from './index'

export default {
  showShareMenu: (card: Card) => openShare(card),
} satisfies Methods
