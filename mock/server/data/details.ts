import type { Edition } from '../../editions.ts'
import { createDice, times } from '../images/pen.ts'
import { findArticle, type Content } from './archive.ts'
import { countComments } from './comments.ts'
import { picture } from './common.ts'
import { PICTURES } from './contentTypes.ts'
import { findMediaContent } from './mediaContents.ts'
import { collectedBy, countPraises, praisedBy } from './reactions.ts'
import { filmOf, tuneOf } from './recordings.ts'
import { createWriter, type Story } from './writing.ts'

const CAPTIONS = [
  '{town}一角。{name} 摄',
  '清晨，第一缕光落在{town}。{name} 摄',
  '路过的人停下来看了很久。',
  '{person}说，这样的日子每天都不一样。{name} 摄',
  '同一个角度，摄影师等了三个小时。',
  '傍晚，人们陆续回家。{name} 摄',
  '风从{park}的方向吹来。',
]

/** Headings come as they are. */
const paragraph = (text: string) => (text.startsWith('<h3>') ? text : `<p>${text}</p>`)
const figure = (address: string, caption: string) =>
  `<p><img src="${address}" alt=""></p><p style="text-align:center;font-size:14px;color:#888">${caption}</p>`

/** How many further reports a long article brings. */
const FURTHER = 6

/** Another report of the same field, under a heading. */
function writeFurther(site: Edition, story: Story, seed: string) {
  const write = createWriter(site, story.words ?? {}, seed)
  const texts = [story.lead, ...(story.body ?? [])]
  return `<h3>延伸阅读｜${write(story.title)}</h3>${texts.map((text) => paragraph(write(text))).join('')}`
}

/** The article itself: its report, what people say, pictures, and now and then more. */
function writeArticle(site: Edition, { story, theme, write, record }: Content) {
  const { id, mCoverImg, containVideo } = record.data
  const dice = createDice(`${id}/text`)
  const scene = (nth: number) => picture(story.cover, `${id.slice(0, 6)}${nth}`, 960, 640)
  const film = filmOf(story.cover).moVideoPath
  const isPlace = /^(city|town|landscape)/.test(story.cover)
  const [first = '', ...rest] = (story.body ?? []).map(write).map(paragraph)
  const others = theme.stories.filter((other) => other !== story)
  return [
    paragraph(write(`<strong>${site.name}讯（记者 {name2}）</strong>${story.lead}`)),
    figure(scene(1), write(isPlace ? '图为{town}。{name3} 摄' : '资料图片')),
    first,
    containVideo ? `<video src="${film}" poster="${mCoverImg}" controls></video>` : '',
    ...rest,
    ...theme.voices.filter(() => dice.chance(0.6)).map((text) => paragraph(write(text))),
    dice.chance(0.4) ? `<p><img style="width:100%" src="${scene(2)}" alt=""></p>` : '',
    record.data.containAudio
      ? `${paragraph('点击收听本文：')}<audio src="${tuneOf(id).moVideoPath}" controls></audio>`
      : '',
    dice.chance(0.06)
      ? others.slice(0, FURTHER).map((other, at) => writeFurther(site, other, `${id}/${at}`))
      : '',
    theme.closings.length ? paragraph(write(dice.pick(theme.closings))) : '',
    paragraph(write('编辑：{name4}　审核：{name5}')),
  ]
    .flat()
    .join('')
}

const albumOf = ({ story, write, record }: Content) =>
  times(Number(record.data.pics), (at) => ({
    contentId: `${record.id}-${at + 1}`,
    imgPath: picture(story.cover, `${record.id.slice(0, 6)}p${at}`, 1080, at % 3 ? 720 : 1350),
    description: write(at ? CAPTIONS[at % CAPTIONS.length]! : story.lead),
  }))

/** What the page of a content shows, as it is published; nothing for an unknown one. */
export function publishedDetail(site: Edition, id: string) {
  const found = findMediaContent(site, id)
  if (found) return { ...found, isComment: 1, channelId: '', channelCode: '' }
  const content = findArticle(site, id)
  if (!content) return
  const { story, write, record } = content
  return {
    ...record.data,
    description: write(story.lead),
    isComment: createDice(id).chance(0.95) ? 1 : 0,
    userName: write('{name}'),
    ...(record.contentType === PICTURES
      ? { picList: albumOf(content) }
      : { txt: story.html ?? writeArticle(site, content) }),
  }
}

/** The same for a reader, with what others made of it. */
export function detailFor(site: Edition, id: string, reader: string) {
  const detail = publishedDetail(site, id)
  return (
    detail && {
      ...detail,
      commentCount: countComments(site, id),
      praiseCount: countPraises(id),
      isPraise: praisedBy(site, reader).has(id) ? 1 : 0,
      isCollect: collectedBy(site, reader).includes(id) ? 1 : 0,
    }
  )
}
