import type { Edition } from '../../editions.ts'
import { createRandom } from '../random.ts'
import { aliasesWithContents, channelIdOf, findChannel } from './channels.ts'
import { hashId, imageUrl, minutesAgo } from './common.ts'
import { ALBUM, ARTICLE, AUDIO, Layout, TOPIC, VIDEO } from './contentTypes.ts'
import { mediaAccountsOf } from './mediaAccounts.ts'
import { oncePerEdition, oncePerKey } from './oncePerEdition.ts'
import { audioFieldsOf, videoFieldsOf } from './sampleMedia.ts'
import { hot } from './stories/hot.ts'
import type { TopicTemplate } from './stories/topics.ts'
import {
  createRenderer,
  titleMarkup,
  type Render,
  type StoryTemplate,
  type Subject,
} from './storyTemplates.ts'

/**
 * Properties of a channel's contents, by the `kind` of the channel. `interval` is the average number of minutes
 * between two contents. `layouts` are used in turn, so that the first contents of a channel show all layouts.
 */
const KINDS = {
  article: {
    contentType: ARTICLE,
    interval: 290,
    layouts: [
      Layout.SMALL_IMAGE,
      Layout.SMALL_IMAGE,
      Layout.THREE_IMAGES,
      Layout.SMALL_IMAGE,
      Layout.SMALL_IMAGE,
      Layout.NO_IMAGE,
      Layout.SMALL_IMAGE,
      Layout.SMALL_IMAGE,
      Layout.LARGE_IMAGE,
      Layout.SMALL_IMAGE,
      Layout.SMALL_IMAGE,
    ],
  },
  video: {
    contentType: VIDEO,
    interval: 430,
    layouts: [Layout.VIDEO, Layout.LARGE_IMAGE, Layout.SMALL_IMAGE],
  },
  shortVideo: {
    contentType: VIDEO,
    interval: 400,
    layouts: [Layout.VIDEO, Layout.VIDEO, Layout.VIDEO, Layout.LARGE_IMAGE],
  },
  album: {
    contentType: ALBUM,
    interval: 520,
    layouts: [Layout.LARGE_IMAGE, Layout.SMALL_IMAGE, Layout.THREE_IMAGES, Layout.LARGE_IMAGE],
  },
  audio: { contentType: AUDIO, interval: 1440, layouts: [Layout.SMALL_IMAGE] },
  topic: {
    contentType: TOPIC,
    interval: 5200,
    layouts: [Layout.SMALL_IMAGE, Layout.LARGE_IMAGE, Layout.THREE_IMAGES, Layout.NO_IMAGE],
  },
}

/** Number of contents of a channel without a `count`. */
const DEFAULT_COUNT = 320

/** A content that a channel publishes, with the template from which it was created. */
export interface ChannelContent {
  /** Alias of the channel. */
  alias: string
  story: StoryTemplate
  subject: Subject
  /** Replaces the placeholders in the texts of `story`. */
  render: Render
  /** The content in the form used in lists. */
  record: ReturnType<typeof toRecord>
}

interface Draft extends Pick<ChannelContent, 'alias' | 'story' | 'render'> {
  id: string
  title: string
  /** Minutes since the content was published. */
  age: number
  layoutIndex: number
}

const PORTRAIT_SIZE = [450, 800] as const
const LANDSCAPE_SIZE = [960, 540] as const
const SMALL_SIZE = [480, 360] as const

/** Returns the fields that name an audio's media account. It is always the first account of the edition. */
function authorFieldsOf(edition: Edition) {
  const { id, name, logo } = mediaAccountsOf(edition)[0]!
  return { mediaId: id, mediaName: name, mediaHeadImg: logo }
}

/** Returns a content in the form used in lists. */
function toRecord(edition: Edition, { alias, story, render, id, title, age, layoutIndex }: Draft) {
  const kind = findChannel(edition, alias)!.kind ?? 'article'
  const { contentType, layouts } = KINDS[kind]
  const random = createRandom(id)
  const layout = layouts[layoutIndex % layouts.length]!
  const isPortrait = kind === 'shortVideo' && layout === Layout.VIDEO
  const isLandscape = layout === Layout.VIDEO || layout === Layout.LARGE_IMAGE
  const hasVideo = kind === 'video' || kind === 'shortVideo'
  const isLink = contentType === ARTICLE && random.chance(0.02)
  const coverUrl = (index: number, [width, height]: readonly [number, number]) =>
    imageUrl(story.cover, `${id.slice(0, 6)}${index || ''}`, width, height)

  const data = {
    id,
    title: titleMarkup(title, random.chance(0.2)),
    shorttitle: story.shortTitle ? render(story.shortTitle) : '',
    contentType,
    mListpattern: layout,
    mCoverImg_s: coverUrl(
      0,
      isPortrait ? PORTRAIT_SIZE : isLandscape ? LANDSCAPE_SIZE : SMALL_SIZE,
    ),
    mCoverImg: coverUrl(0, LANDSCAPE_SIZE),
    publishTime: minutesAgo(age),
    createtime: minutesAgo(age + 25),
    sourceName: random.chance(0.8)
      ? edition.name
      : random.pick(['江城晚报', `${edition.region}广播电视台`]),
    tally: story.tally ?? '',
    channelId: channelIdOf(edition, alias),
    channelCode: alias,
    isTop: 0,
    ...(hasVideo && videoFieldsOf(story.cover, isPortrait)),
    ...(contentType === AUDIO && { ...audioFieldsOf(id), ...authorFieldsOf(edition) }),
    ...(contentType === TOPIC && { ischild: (story as TopicTemplate).channels.length > 1 ? 1 : 0 }),
    ...(contentType === ALBUM && { pics: Math.floor(random.between(4, 13)) }),
    ...(contentType === ARTICLE && {
      containVideo: random.chance(0.08) ? 1 : 0,
      containAudio: random.chance(0.05) ? 1 : 0,
    }),
    ...(isLink && {
      linkType: 1,
      url: `https://${edition.subdomain}.velmor.example/special/${id}.html`,
    }),
    ...story.recordFields,
  }
  const hasNoCover = data.contentType === ARTICLE && data.mListpattern === Layout.NO_IMAGE
  return {
    id,
    contentId: id,
    siteId: edition.siteId,
    contentType: data.contentType,
    isTop: 0,
    data: {
      ...data,
      ...(data.mListpattern === Layout.THREE_IMAGES && {
        mCoverImg1_s: coverUrl(0, SMALL_SIZE),
        mCoverImg2_s: coverUrl(1, SMALL_SIZE),
        mCoverImg3_s: coverUrl(2, SMALL_SIZE),
      }),
      ...(hasNoCover && { mCoverImg_s: '' }),
    },
  }
}

/** Yields all stories in random order, then again in another order, and so on without an end. */
function* shuffleForever(stories: StoryTemplate[], seed: string) {
  for (let round = 0; ; round++) {
    const random = createRandom(`${seed}/${round}`)
    const ranked = stories.map((story) => ({ story, rank: random.between(0, 1) }))
    yield* ranked.sort((a, b) => a.rank - b.rank).map(({ story }) => story)
  }
}

/** Creates the contents of a channel, newest first. */
function* createContents(edition: Edition, alias: string): Generator<ChannelContent> {
  const channel = findChannel(edition, alias)!
  const { kind = 'article', count = DEFAULT_COUNT } = channel
  const subject = channel.subject!
  const { interval } = KINDS[kind]
  const seed = `${edition.siteId}/${alias}`
  const titles = new Set<string>()
  const random = createRandom(seed)
  let age = random.between(4, interval / 2)
  // The front page shows the latest articles of many channels. To give these articles different layouts, each
  // channel of articles starts at a random position in the sequence of layouts.
  const firstLayoutIndex = kind === 'article' ? Math.floor(random.between(0, 100)) : 0
  let attempts = 0

  for (const story of subject === hot ? hot.stories : shuffleForever(subject.stories, seed)) {
    const layoutIndex = firstLayoutIndex + titles.size
    if (titles.size === count || attempts === 2 * DEFAULT_COUNT) return
    const id = hashId(`${seed}/${attempts}`)
    attempts++
    const render = createRenderer(
      edition,
      { ...story.placeholderValues, ...channel.placeholderValues },
      id,
    )
    const title = render(story.title)
    if (titles.has(title)) continue
    titles.add(title)
    const record = toRecord(edition, { alias, story, render, id, title, age, layoutIndex })
    yield { alias, story, subject, render, record }
    age += interval * createRandom(id).between(0.3, 1.7)
  }
}

/** All contents that `contentsOfChannel` has created so far, by id. */
const contentsById = oncePerEdition(() => new Map<unknown, ChannelContent>())

const contentSourceOf = oncePerKey((edition, alias) => ({
  contents: [] as ChannelContent[],
  generator: createContents(edition, alias),
}))

/**
 * Returns the contents that a channel itself publishes, newest first. The channel must have a `subject`.
 *
 * @param maxCount maximum number of contents. Only these are created, so a low number saves time
 */
export function contentsOfChannel(edition: Edition, alias: string, maxCount = Infinity) {
  const { contents, generator } = contentSourceOf(edition, alias)
  while (contents.length < maxCount) {
    const { done, value } = generator.next()
    if (done) break
    contents.push(value)
    contentsById(edition).set(value.record.id, value)
  }
  return contents.slice(0, maxCount)
}

export const allChannelContents = oncePerEdition((edition) =>
  aliasesWithContents(edition).flatMap((alias) => contentsOfChannel(edition, alias)),
)

export function findChannelContent(edition: Edition, id: unknown) {
  if (!contentsById(edition).has(id)) allChannelContents(edition)
  return contentsById(edition).get(id)
}
