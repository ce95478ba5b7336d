/*
 * Picks the component that draws a news record. The content's kind decides first whether its own
 * pattern counts, is replaced by another or is refused; the resulting pattern is then looked up in
 * one table. A refused pattern has no entry there, so callers get `undefined` and must be ready to
 * draw nothing.
 */
import type { Component } from 'vue'
import BigPic169 from 'kit/news/BigPic169.vue'
import CardTopicPicText from 'kit/news/CardTopicPicText.vue'
import {
  CardType,
  ContentType,
  isBasicContentType,
  ListPattern,
  ShowType,
} from 'kit/news/contentTypes'
import HorizontalVideo from 'kit/news/HorizontalVideo.vue'
import NoPicText from 'kit/news/NoPicText.vue'
import OnePicText from 'kit/news/OnePicText.vue'
import ThreePicText from 'kit/news/ThreePicText.vue'
import type { NewsContent, NewsRecord } from 'kit/news/types'
import VerticalVideo from 'kit/news/VerticalVideo.vue'
import CustomLayout from './CustomLayout.vue'
import NewsItemVideo from './NewsItemVideo.vue'
import TopicLayout from './TopicLayout.vue'

/**
 * A pattern needs an entry here to be drawn at all; one that is passed through without an entry
 * ends as `undefined`, like pattern 7.
 */
const newsLayouts: Partial<Record<number, Component>> = {
  [ListPattern.IMAGE_TEXT]: OnePicText,
  [ListPattern.LARGE_IMAGE_2_1]: BigPic169,
  [ListPattern.THREE_IMAGE]: ThreePicText,
  [ListPattern.NO_PIC_TEXT]: NoPicText,
  [ListPattern.TOPIC]: TopicLayout,
  [ListPattern.VERTICAL_VIDEO]: NewsItemVideo,
  [ListPattern.LARGE_IMAGE_16_9]: BigPic169,
  [ListPattern.custom]: CustomLayout,
  [ListPattern.TYPE_STYLECARD_HORIZONTAL_VIDEO]: HorizontalVideo,
  [ListPattern.TYPE_STYLECARD_VERTICAL_VIDEO]: VerticalVideo,
  [ListPattern.TYPE_STYLECARD_TOPIC_2]: CardTopicPicText,
}

/**
 * Patterns that a film shows with the video component instead of the one in the table.
 */
const FILMS: unknown[] = [ListPattern.VERTICAL_VIDEO, ListPattern.LARGE_IMAGE_16_9]

/**
 * Style cards go by `cardType` alone, except type 5, which also needs the matching `showType`.
 */
function resolveCard({ cardType, showType }: NewsContent) {
  if (cardType === CardType.CARD_TYPE_2) return ListPattern.TYPE_STYLECARD_HORIZONTAL_VIDEO
  if (cardType === CardType.CARD_TYPE_3) return ListPattern.TYPE_STYLECARD_VERTICAL_VIDEO
  const hasTopics = cardType === CardType.CARD_TYPE_5 && showType === ShowType.SHOW_TYPE_TOPIC_2
  return hasTopics ? ListPattern.TYPE_STYLECARD_TOPIC_2 : ListPattern.NOT_SUPPORT
}

/** The way in which a composed page shows an item; it may be one that no layout is made for. */
function resolveNewsLayout(content: NewsContent): number {
  const { contentType, mListpattern = ListPattern.NOT_SUPPORT } = content
  // A kind written as text, such as '1', isn't converted and gets no layout.
  if (typeof contentType !== 'number') return ListPattern.NOT_SUPPORT
  if (isBasicContentType(contentType)) {
    // Pattern 10 makes a film (kind 4) a `NewsItemVideo`, but a picture set (kind 2) a
    // `BigPic169`.
    const isFilm = contentType === ContentType.VIDEO && FILMS.includes(mListpattern)
    return isFilm ? ListPattern.VERTICAL_VIDEO : mListpattern
  }
  switch (contentType) {
    case ContentType.STYLE_CARD:
      return resolveCard(content)
    case ContentType.TOPIC:
      // The pattern is ignored: a topic with pattern 4 is still drawn by `TopicLayout`.
      return ListPattern.TOPIC
    case ContentType.SUBSCRIBE_ARTICLE:
    case ContentType.SUBSCRIBE_VIDEO:
    case ContentType.SUBSCRIBE_AUDIO:
      return mListpattern
    case ContentType.SUBSCRIBE_TAKE_HAND:
      // Only the pattern with one picture is let through, even where the table has a layout for
      // another.
      return mListpattern === ListPattern.IMAGE_TEXT ? mListpattern : ListPattern.NOT_SUPPORT
    default:
      return ListPattern.NOT_SUPPORT
  }
}

/** What draws a record; nothing for a kind that composed pages don't show. */
export const getCurrentLayout = (record?: Partial<NewsRecord>) =>
  record?.data && newsLayouts[resolveNewsLayout(record.data)]
