/*
 * Builds the full records of single contents from the sample stories. The lookup tries media
 * accounts first and channels second. A channel content then gets either a list of captioned
 * images or an HTML text, which is the story's own or is assembled here from its lead, body,
 * quotes and closings. The version for a user starts from that published record and adds counts
 * and flags, so an unknown id gives `undefined` in both.
 */
import type { Edition } from '../../editions.ts'
import { createRandom } from '../random.ts'
import { times } from '../times.ts'
import { findChannelContent, type ChannelContent } from './channelContents.ts'
import { countComments } from './comments.ts'
import { imageUrl } from './common.ts'
import { ALBUM } from './contentTypes.ts'
import { findMediaContent } from './mediaContents.ts'
import { collectedIds, countLikes, likedIds } from './reactions.ts'
import { audioFieldsOf, videoFieldsOf } from './sampleMedia.ts'
import { createRenderer, type StoryTemplate } from './storyTemplates.ts'

/**
 * The placeholders are filled when a caption is rendered. The first image of an album shows the
 * story's lead instead, so image index 1 gets the second caption, and the first caption isn't used
 * until index 7 (7 % 7 = 0).
 */
const CAPTIONS = [
  '{town}一角。{name} 摄',
  '清晨，第一缕光落在{town}。{name} 摄',
  '路过的人停下来看了很久。',
  '{person}说，这样的日子每天都不一样。{name} 摄',
  '同一个角度，摄影师等了三个小时。',
  '傍晚，人们陆续回家。{name} 摄',
  '风从{park}的方向吹来。',
]

/** Wraps a text in a paragraph, unless it is a heading already. */
const toParagraph = (text: string) => (text.startsWith('<h3>') ? text : `<p>${text}</p>`)

const createFigure = (url: string, caption: string) =>
  `<p><img src="${url}" alt=""></p><p style="text-align:center;font-size:14px;color:#888">${caption}</p>`

/** Maximum number of further stories in a long article. */
const FURTHER_STORY_COUNT = 6

/**
 * Renders another story of the subject as a section with its own heading. It needs a separate
 * renderer because placeholder values belong to a story. The caller passes a different seed for
 * each section: the article's id followed by /0, /1 and so on.
 */
function createFurtherStory(edition: Edition, story: StoryTemplate, seed: string) {
  const render = createRenderer(edition, story.placeholderValues ?? {}, seed)
  const texts = [story.lead, ...(story.body ?? [])]
  const paragraphs = texts.map((text) => toParagraph(render(text)))
  return `<h3>延伸阅读｜${render(story.title)}</h3>${paragraphs.join('')}`
}

/**
 * Creates the HTML of an article. A few articles are long, with further stories about the same subject.
 */
function createArticle(edition: Edition, { story, subject, render, record }: ChannelContent) {
  const { id, mCoverImg, containVideo, containAudio } = record.data
  // The draws below happen in the order of the array: one for each quote, then the second photo,
  // the further stories and the closing. A draw added in between can change the later ones for the
  // same id.
  const random = createRandom(`${id}/text`)
  const photoUrl = (index: number) => imageUrl(story.cover, `${id.slice(0, 6)}${index}`, 960, 640)
  const videoUrl = videoFieldsOf(story.cover).moVideoPath
  const showsPlace = /^(city|town|landscape)/.test(story.cover)
  const [firstParagraph = '', ...paragraphs] = (story.body ?? []).map(render).map(toParagraph)
  const otherStories = subject.stories.filter((other) => other !== story)
  // The further stories are a nested array, hence `flat()`: without it, `join` would turn that
  // array into text with commas between the sections.
  return [
    toParagraph(render(`<strong>${edition.name}讯（记者 {name2}）</strong>${story.lead}`)),
    createFigure(photoUrl(1), render(showsPlace ? '图为{town}。{name3} 摄' : '资料图片')),
    firstParagraph,
    containVideo ? `<video src="${videoUrl}" poster="${mCoverImg}" controls></video>` : '',
    ...paragraphs,
    ...subject.quotes.filter(() => random.chance(0.6)).map((text) => toParagraph(render(text))),
    random.chance(0.4) ? `<p><img style="width:100%" src="${photoUrl(2)}" alt=""></p>` : '',
    containAudio
      ? `${toParagraph('点击收听本文：')}<audio src="${audioFieldsOf(id).moVideoPath}" controls></audio>`
      : '',
    random.chance(0.06)
      ? otherStories
          .slice(0, FURTHER_STORY_COUNT)
          .map((other, index) => createFurtherStory(edition, other, `${id}/${index}`))
      : '',
    subject.closings.length ? toParagraph(render(random.pick(subject.closings))) : '',
    toParagraph(render('编辑：{name4}　审核：{name5}')),
  ]
    .flat()
    .join('')
}

/** Returns the images of an album with their captions. */
const albumImagesOf = ({ story, render, record }: ChannelContent) =>
  times(Number(record.data.pics), (index) => ({
    contentId: `${record.id}-${index + 1}`,
    imgPath: imageUrl(
      story.cover,
      `${record.id.slice(0, 6)}p${index}`,
      1080,
      index % 3 ? 720 : 1350,
    ),
    description: render(index ? CAPTIONS[index % CAPTIONS.length]! : story.lead),
  }))

/**
 * Returns the published record of a content, including its text or images, or `undefined` if there is no such
 * content.
 */
export function publishedDetail(edition: Edition, id: string) {
  const mediaContent = findMediaContent(edition, id)
  if (mediaContent) return { ...mediaContent, isComment: 1, channelId: '', channelCode: '' }
  const content = findChannelContent(edition, id)
  if (!content) return
  const { story, render, record } = content
  // Later fields replace those of the record, so the description is the rendered lead. Albums get
  // `picList` instead of `txt`. For other types, a story's own `html` takes precedence over a
  // generated article.
  return {
    ...record.data,
    description: render(story.lead),
    isComment: createRandom(id).chance(0.95) ? 1 : 0,
    userName: render('{name}'),
    ...(record.contentType === ALBUM
      ? { picList: albumImagesOf(content) }
      : { txt: story.html ?? createArticle(edition, content) }),
  }
}

/**
 * Returns the result of `publishedDetail` with the numbers of comments and likes, and whether the user has
 * liked and collected the content.
 */
export function detailForUser(edition: Edition, id: string, userId: string) {
  const detail = publishedDetail(edition, id)
  return (
    detail && {
      ...detail,
      commentCount: countComments(edition, id),
      praiseCount: countLikes(id),
      isPraise: likedIds(edition, userId).has(id) ? 1 : 0,
      isCollect: collectedIds(edition, userId).includes(id) ? 1 : 0,
    }
  )
}
