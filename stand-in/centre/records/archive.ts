import type { Edition } from '../../editions.ts'
import { createDice } from '../drawing/pen.ts'
import { channelIdOf, publishersOf, shelfOf } from './channels.ts'
import { idOf, minutesAgo, picture } from './common.ts'
import { filmOf, tuneOf } from './recordings.ts'
import { hot } from './stories/hot.ts'
import type { Topic } from './stories/topics.ts'
import { createWriter, type Story, type Theme, type Write } from './writing.ts'

/** Kinds of content, and ways in which a list shows them, by the content system's numbers. */
export const ARTICLE = 1
export const PICTURES = 2
export const VIDEO = 4
export const AUDIO = 5
export const TOPIC = 6
const ONE_PICTURE = 1
const THREE_PICTURES = 3
const NO_PICTURE = 4
const FILM = 8
const LARGE_PICTURE = 10

/**
 * What a kind of channel publishes: one content in so many minutes, more or less. The more often a
 * layout stands here, the commoner it is.
 */
const KINDS = {
  article: {
    contentType: ARTICLE,
    gap: 290,
    patterns: [
      ...Array<number>(10).fill(ONE_PICTURE),
      ...[THREE_PICTURES, THREE_PICTURES, NO_PICTURE, NO_PICTURE, LARGE_PICTURE],
    ],
  },
  video: { contentType: VIDEO, gap: 430, patterns: [FILM, LARGE_PICTURE, ONE_PICTURE] },
  clip: { contentType: VIDEO, gap: 400, patterns: [FILM, FILM, FILM, LARGE_PICTURE] },
  album: {
    contentType: PICTURES,
    gap: 520,
    patterns: [LARGE_PICTURE, LARGE_PICTURE, ONE_PICTURE, THREE_PICTURES],
  },
  talk: { contentType: AUDIO, gap: 1440, patterns: [ONE_PICTURE] },
  topic: {
    contentType: TOPIC,
    gap: 5200,
    patterns: [ONE_PICTURE, LARGE_PICTURE, THREE_PICTURES, NO_PICTURE],
  },
}

/** How many contents a channel has that doesn't say. */
const COUNT = 320

/** A content, with what its lists and its page are made of. */
export interface Content {
  alias: string
  story: Story
  theme: Theme
  /** Fills in the words of its story. */
  write: Write
  record: ReturnType<typeof toRecord>
}

interface Draft extends Pick<Content, 'alias' | 'story' | 'write'> {
  id: string
  title: string
  /** Its age. */
  minutes: number
}

const UPRIGHT = [450, 800] as const
const WIDE = [960, 540] as const
const USUAL = [480, 360] as const

/** What a list tells of a content. */
function toRecord(site: Edition, { alias, story, write, id, title, minutes }: Draft) {
  const kind = shelfOf(site, alias)!.kind ?? 'article'
  const { contentType, patterns } = KINDS[kind]
  const dice = createDice(id)
  const mListpattern = dice.pick(patterns)
  const isUpright = kind === 'clip' && mListpattern === FILM
  const cut = (nth: number, [width, height]: readonly [number, number]) =>
    picture(story.cover, `${id.slice(0, 6)}${nth || ''}`, width, height)
  const isWide = [FILM, LARGE_PICTURE].includes(mListpattern)
  const film = kind === 'video' || kind === 'clip' ? filmOf(story.cover, isUpright) : undefined
  const link = contentType === ARTICLE && dice.chance(0.02)

  const data = {
    id,
    title: dice.chance(0.2) ? title.replace('“', '&ldquo;').replace('”', '&rdquo;') : title,
    shorttitle: story.short ? write(story.short) : '',
    ...{ contentType, mListpattern },
    mCoverImg_s: cut(0, isUpright ? UPRIGHT : isWide ? WIDE : USUAL),
    mCoverImg: cut(0, WIDE),
    publishTime: minutesAgo(minutes),
    createtime: minutesAgo(minutes + 25),
    sourceName: dice.chance(0.8) ? site.name : dice.pick(['江城晚报', `${site.place}广播电视台`]),
    tally: story.tally ?? '',
    ...{ channelId: channelIdOf(site, alias), channelCode: alias, isTop: 0 },
    ...film,
    ...(contentType === AUDIO && tuneOf(id)),
    ...(contentType === TOPIC && { ischild: (story as Topic).channels.length > 1 ? 1 : 0 }),
    ...(contentType === PICTURES && { pics: Math.floor(dice.between(4, 13)) }),
    ...(contentType === ARTICLE && {
      containVideo: dice.chance(0.08) ? 1 : 0,
      containAudio: dice.chance(0.05) ? 1 : 0,
    }),
    ...(link && { linkType: 1, url: `https://${site.host}.velmor.example/special/${id}.html` }),
    ...story.looks,
  }
  const three = data.mListpattern === THREE_PICTURES && {
    mCoverImg1_s: cut(0, USUAL),
    mCoverImg2_s: cut(1, USUAL),
    mCoverImg3_s: cut(2, USUAL),
  }
  const isBare = data.contentType === ARTICLE && data.mListpattern === NO_PICTURE
  return {
    ...{ id, contentId: id, siteId: site.siteId, contentType: data.contentType, isTop: 0 },
    data: { ...data, ...three, ...(isBare && { mCoverImg_s: '' }) },
  }
}

/** Each story comes once before any comes again, always in another order. */
function takeStory({ stories }: Theme, at: number, seed: string) {
  const dice = createDice(`${seed}/${Math.floor(at / stories.length)}`)
  const ranked = stories.map((story) => ({ story, rank: dice.between(0, 1) }))
  return ranked.sort((a, b) => a.rank - b.rank)[at % stories.length]!.story
}

/** Writes what a channel publishes itself, newest first. */
function* publish(site: Edition, alias: string): Generator<Content> {
  const { kind = 'article', count = COUNT, words, ...shelf } = shelfOf(site, alias)!
  const theme = shelf.theme!
  const seed = `${site.siteId}/${alias}`
  const titles = new Set<string>()
  let minutes = createDice(seed).between(4, KINDS[kind].gap / 2)

  for (let at = 0; titles.size < count && at < 2 * COUNT; at++) {
    const story = theme === hot ? hot.stories[at]! : takeStory(theme, at, seed)
    const id = idOf(`${seed}/${at}`)
    const write = createWriter(site, { ...story.words, ...words }, id)
    const title = write(story.title)
    if (titles.has(title)) continue // nothing is reported twice
    titles.add(title)
    const record = toRecord(site, { alias, story, write, id, title, minutes })
    yield { alias, story, theme, write, record }
    minutes += KINDS[kind].gap * createDice(id).between(0.3, 1.7)
  }
}

const published = new Map<string, { contents: Content[]; further: Generator<Content> }>()

/** What a channel publishes itself, newest first. It is written when somebody asks for it. */
export function contentsOf(site: Edition, alias: string, most = Infinity) {
  const key = `${site.siteId}/${alias}`
  const known = published.get(key) ?? { contents: [], further: publish(site, alias) }
  published.set(key, known)
  while (known.contents.length < most) {
    const { done, value } = known.further.next()
    if (done) break
    known.contents.push(value)
  }
  return known.contents.slice(0, most)
}

const byId = new Map<Edition, Map<unknown, Content>>()

/** All contents of an edition, by their ids. */
export function archiveOf(site: Edition) {
  if (!byId.has(site)) {
    const contents = publishersOf(site).flatMap((alias) => contentsOf(site, alias))
    byId.set(site, new Map(contents.map((content) => [content.record.id, content])))
  }
  return byId.get(site)!
}

/** A content by its id. */
export const findArticle = (site: Edition, id: unknown) => archiveOf(site).get(id)
