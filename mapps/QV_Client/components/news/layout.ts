import type { NewsContent } from 'kit/news/types'
import { CardType, ContentType, isBasicContentType, ListPattern, ShowType } from '#content'

/** A card whose `cardType` comes as text is none that we know. */
const CARDS = new Map<unknown, ListPattern>([
  [CardType.CARD_TYPE_1, ListPattern.TYPE_STYLECARD_BRASTEL_FLASH],
  [CardType.CARD_TYPE_2, ListPattern.TYPE_STYLECARD_HORIZONTAL_VIDEO],
  [CardType.CARD_TYPE_3, ListPattern.TYPE_STYLECARD_VERTICAL_VIDEO],
  [CardType.CARD_TYPE_4, ListPattern.TYPE_STYLECARD_RECOMMEND_SUBSCRIBE],
])

const SNAPSHOTS = new Map<unknown, ListPattern>([
  [ListPattern.IMAGE_TEXT, ListPattern.IMAGE_TEXT],
  [ListPattern.VERTICAL_VIDEO, ListPattern.MLISTPATTERN_SUBSCRIBE_TAKE_HAND],
])

const FILMS: unknown[] = [ListPattern.VERTICAL_VIDEO, ListPattern.LARGE_IMAGE_16_9]

/** Whether editions differ in how they show an item: as a film, or as a headline with its cover. */
export const isFilmOrPicture = ({ contentType, mListpattern }: NewsContent) =>
  contentType === ContentType.VIDEO && mListpattern === ListPattern.VERTICAL_VIDEO

/** The way in which a cell shows an item; it may be one that no layout is made for. */
export function chooseLayout(content: NewsContent, filmsAsPictures = false): number {
  const { contentType, mListpattern = ListPattern.NOT_SUPPORT, cardType, showType } = content
  if (contentType == null) return ListPattern.NOT_SUPPORT
  if (isBasicContentType(contentType)) {
    if (filmsAsPictures && isFilmOrPicture(content)) return ListPattern.IMAGE_TEXT
    const isFilm = contentType === ContentType.VIDEO && FILMS.includes(mListpattern)
    return isFilm ? ListPattern.VERTICAL_VIDEO : mListpattern
  }
  switch (contentType) {
    case ContentType.STYLE_CARD:
      return cardType === CardType.CARD_TYPE_5 && showType === ShowType.SHOW_TYPE_TOPIC_2
        ? ListPattern.TYPE_STYLECARD_TOPIC_2
        : (CARDS.get(cardType) ?? ListPattern.NOT_SUPPORT)
    case ContentType.TOPIC:
    case ContentType.SUBSCRIBE_ARTICLE:
    case ContentType.SUBSCRIBE_VIDEO:
    case ContentType.SUBSCRIBE_AUDIO:
      return mListpattern
    case ContentType.SUBSCRIBE_TAKE_HAND:
      return SNAPSHOTS.get(mListpattern) ?? ListPattern.NOT_SUPPORT
    default:
      return ListPattern.NOT_SUPPORT
  }
}
