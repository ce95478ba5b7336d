import { make } from '../dom'
import { empty, show, titled } from '../screens'
import { edition, state } from '../state'
import './article.css'

/** An entry of a published list. */
export interface NewsRecord {
  id: string
  data: Partial<
    Record<
      | 'title'
      | 'name'
      | 'shorttitle'
      | 'mediaName'
      | 'sourceName'
      | 'publishTime'
      | 'createtime'
      | 'mCoverImg'
      | 'mCoverImg_s'
      | 'icon',
      string
    >
  >
}

/** Titles may carry markup. */
const plain = (markup = '') =>
  new DOMParser().parseFromString(markup, 'text/html').body.textContent!.trim()

export const titleOf = ({ data }: NewsRecord) => plain(data.title || data.name) || '无标题'
export const aboutOf = ({ data }: NewsRecord) =>
  [data.mediaName || data.sourceName, data.publishTime?.slice(0, 16)].filter(Boolean).join('　')

/** What the media centre publishes of a content; which of it depends on the kind. */
interface Detail {
  /** The text as markup. */
  txt?: string
  picList?: { imgPath: string; description: string }[]
  /** A film, or a sound. */
  moVideoPath?: string
}

/** Nothing for what only a list knows. */
async function readDetail({ id, data }: NewsRecord): Promise<Detail | undefined> {
  const folder = data.createtime?.slice(0, 10).replaceAll('-', '/')
  const answer = await fetch(`${edition().subDomain}/json/content/${folder}/${id}.detailjson`)
  if (answer.ok) return answer.json()
  if (answer.status !== 404) throw new Error(`${answer.status}`)
}

/** Sizes of print that the reader can choose, in pixels; the second is the usual one. */
const PRINT = [15, 17, 20, 23]

const looks = () => `<base target="_blank"><style>
  body { display: flow-root; margin: 0; color: #1f2329; font: ${PRINT[Number(state.kept.fontSize ?? 2) - 1]}px/1.7 sans-serif; overflow-wrap: anywhere }
  body > :first-child { margin-top: 0 }
  img, video { display: block; max-width: 100%; height: auto; border-radius: 8px }
  audio { width: 100% }
</style>`

/** Markup in a frame where no script runs, as high as it needs to be. */
function text(markup: string) {
  const frame = make('iframe', { srcdoc: looks() + markup, title: '正文' })
  frame.sandbox.add('allow-same-origin', 'allow-popups')
  frame.onload = () => {
    const { body } = frame.contentDocument!
    new ResizeObserver(() => {
      frame.style.height = `${body.offsetHeight}px`
    }).observe(body)
  }
  return frame
}

/** A film begins by itself. */
function film(src: string, poster = '') {
  return make('video', { src, poster, controls: true, autoplay: true, playsInline: true })
}

function contentOf({ data }: NewsRecord, { txt, picList = [], moVideoPath }: Detail) {
  const cover = data.mCoverImg || data.mCoverImg_s
  return [
    ...(moVideoPath ? [film(moVideoPath, cover)] : []),
    ...picList.map(({ imgPath, description }) =>
      make(
        'figure',
        {},
        make('img', { src: imgPath, alt: '', loading: 'lazy' }),
        make('figcaption', {}, description),
      ),
    ),
    ...(txt ? [text(txt)] : []),
  ]
}

/** What the list tells already. */
function summaryOf({ data }: NewsRecord) {
  const picture = data.mCoverImg || data.mCoverImg_s || data.icon
  return [
    ...(picture ? [make('img', { src: picture, alt: '' })] : []),
    make('p', {}, plain(data.shorttitle)),
  ]
}

/** The host app's own article page. */
export function openArticle(record: NewsRecord) {
  const place = make('div', { className: 'content' })
  async function load() {
    place.replaceChildren()
    try {
      const detail = await readDetail(record)
      place.append(...(detail ? contentOf(record, detail) : summaryOf(record)))
    } catch {
      const retry = make('button', { className: 'retry', onclick: load }, '点击重试')
      place.append(empty('news', '正文没有加载出来', retry))
    }
  }
  void load()
  show(
    titled(
      { title: '正文' },
      make(
        'article',
        {},
        make('h2', {}, titleOf(record)),
        make('p', { className: 'about' }, aboutOf(record)),
        place,
      ),
    ),
  )
}
