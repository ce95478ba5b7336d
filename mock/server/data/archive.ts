import type { Edition } from '../../editions.ts'
import { createDice } from '../images/pen.ts'
import { channelIdOf, publishersOf, shelfOf } from './channels.ts'
import { idOf, minutesAgo, picture } from './common.ts'
import {
  ARTICLE,
  AUDIO,
  FILM,
  LARGE_PICTURE,
  NO_PICTURE,
  ONE_PICTURE,
  PICTURES,
  THREE_PICTURES,
  TOPIC,
  VIDEO,
} from './contentTypes.ts'
import { mediaAccountsOf } from './mediaAccounts.ts'
import { perEdition, perName } from './memory.ts'
import { filmOf, tuneOf } from './recordings.ts'
import { hot } from './stories/hot.ts'
import type { Topic } from './stories/topics.ts'
import { createWriter, titleMarkup, type Story, type Theme, type Write } from './writing.ts'

/**
 * What a kind of channel publishes: one content in so many minutes, more or less, with the layouts
 * by turns. The latest few contents of a channel thus show all that its kind knows.
 */
const KINDS = {
  article: {
    contentType: ARTICLE,
    gap: 290,
    patterns: [
      ONE_PICTURE,
      ONE_PICTURE,
      THREE_PICTURES,
      ONE_PICTURE,
      ONE_PICTURE,
      NO_PICTURE,
      ONE_PICTURE,
      ONE_PICTURE,
      LARGE_PICTURE,
      ONE_PICTURE,
      ONE_PICTURE,
    ],
  },
  video: { contentType: VIDEO, gap: 430, patterns: [FILM, LARGE_PICTURE, ONE_PICTURE] },
  clip: { contentType: VIDEO, gap: 400, patterns: [FILM, FILM, FILM, LARGE_PICTURE] },
  album: {
    contentType: PICTURES,
    gap: 520,
    patterns: [LARGE_PICTURE, ONE_PICTURE, THREE_PICTURES, LARGE_PICTURE],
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
  /** Whose turn it is among the layouts. */
  turn: number
}

const UPRIGHT = [450, 800] as const
const WIDE = [960, 540] as const
const USUAL = [480, 360] as const

/** Lists name the media account that an audio comes from: the edition's own. */
function speakerOf(site: Edition) {
  const { id, name, logo } = mediaAccountsOf(site)[0]!
  return { mediaId: id, mediaName: name, mediaHeadImg: logo }
}

/** What a list tells of a content. */
function toRecord(site: Edition, { alias, story, write, id, title, minutes, turn }: Draft) {
  const kind = shelfOf(site, alias)!.kind ?? 'article'
  const { contentType, patterns } = KINDS[kind]
  const dice = createDice(id)
  const mListpattern = patterns[turn % patterns.length]!
  const isUpright = kind === 'clip' && mListpattern === FILM
  const cut = (nth: number, [width, height]: readonly [number, number]) =>
    picture(story.cover, `${id.slice(0, 6)}${nth || ''}`, width, height)
  const isWide = [FILM, LARGE_PICTURE].includes(mListpattern)
  const film = kind === 'video' || kind === 'clip' ? filmOf(story.cover, isUpright) : undefined
  const link = contentType === ARTICLE && dice.chance(0.02)

  const data = {
    id,
    title: titleMarkup(title, dice.chance(0.2)),
    shorttitle: story.short ? write(story.short) : '',
    contentType,
    mListpattern,
    mCoverImg_s: cut(0, isUpright ? UPRIGHT : isWide ? WIDE : USUAL),
    mCoverImg: cut(0, WIDE),
    publishTime: minutesAgo(minutes),
    createtime: minutesAgo(minutes + 25),
    sourceName: dice.chance(0.8) ? site.name : dice.pick(['江城晚报', `${site.place}广播电视台`]),
    tally: story.tally ?? '',
    channelId: channelIdOf(site, alias),
    channelCode: alias,
    isTop: 0,
    ...film,
    ...(contentType === AUDIO && { ...tuneOf(id), ...speakerOf(site) }),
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
    id,
    contentId: id,
    siteId: site.siteId,
    contentType: data.contentType,
    isTop: 0,
    data: { ...data, ...three, ...(isBare && { mCoverImg_s: '' }) },
  }
}

/** Each story comes once before any comes again, always in another order. */
function* shuffle({ stories }: Theme, seed: string) {
  for (let round = 0; ; round++) {
    const dice = createDice(`${seed}/${round}`)
    const ranked = stories.map((story) => ({ story, rank: dice.between(0, 1) }))
    yield* ranked.sort((a, b) => a.rank - b.rank).map(({ story }) => story)
  }
}

/** Writes what a channel publishes itself, newest first. */
function* publish(site: Edition, alias: string): Generator<Content> {
  const { kind = 'article', count = COUNT, words, ...shelf } = shelfOf(site, alias)!
  const theme = shelf.theme!
  const seed = `${site.siteId}/${alias}`
  const titles = new Set<string>()
  const dice = createDice(seed)
  let minutes = dice.between(4, KINDS[kind].gap / 2)
  // The latest articles of all channels stand together on the front page.
  const firstTurn = kind === 'article' ? Math.floor(dice.between(0, 100)) : 0
  let tries = 0

  for (const story of theme === hot ? hot.stories : shuffle(theme, seed)) {
    const turn = firstTurn + titles.size
    if (titles.size === count || tries === 2 * COUNT) return
    const id = idOf(`${seed}/${tries++}`)
    const write = createWriter(site, { ...story.words, ...words }, id)
    const title = write(story.title)
    if (titles.has(title)) continue // nothing is reported twice
    titles.add(title)
    const record = toRecord(site, { alias, story, write, id, title, minutes, turn })
    yield { alias, story, theme, write, record }
    minutes += KINDS[kind].gap * createDice(id).between(0.3, 1.7)
  }
}

/** The contents that somebody has asked for, by their ids. */
const written = perEdition(() => new Map<unknown, Content>())

const published = perName((site, alias) => ({
  contents: [] as Content[],
  further: publish(site, alias),
}))

/** What a channel publishes itself, newest first. It is written when somebody asks for it. */
export function contentsOf(site: Edition, alias: string, most = Infinity) {
  const { contents, further } = published(site, alias)
  while (contents.length < most) {
    const { done, value } = further.next()
    if (done) break
    contents.push(value)
    written(site).set(value.record.id, value)
  }
  return contents.slice(0, most)
}

/** All contents of an edition. */
export const archiveOf = perEdition((site) =>
  publishersOf(site).flatMap((alias) => contentsOf(site, alias)),
)

/** A content by its id. */
export function findArticle(site: Edition, id: unknown) {
  if (!written(site).has(id)) archiveOf(site)
  return written(site).get(id)
}
