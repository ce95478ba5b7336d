import { createElement } from '../dom'
import { createEmptyState, createScreen, openScreen } from '../screens'
import { getEdition, state } from '../state'
import './article.css'

/** An item of a published news list. */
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

/** Converts a title to plain text. Some titles contain HTML tags and entities. */
const toPlainText = (html = '') =>
  new DOMParser().parseFromString(html, 'text/html').body.textContent!.trim()

export const titleOf = ({ data }: NewsRecord) => toPlainText(data.title || data.name) || '无标题'

/** Returns the publisher of the news and the time of publication, as one text. */
export const sourceOf = ({ data }: NewsRecord) =>
  [data.mediaName || data.sourceName, data.publishTime?.slice(0, 16)].filter(Boolean).join('　')

/** The content of an article, as in its published JSON file. The fields depend on the kind of article. */
interface Article {
  /** Text in HTML. */
  txt?: string
  picList?: { imgPath: string; description: string }[]
  /** URL of a video or audio file. */
  moVideoPath?: string
}

/** Loads the content of an article. Returns `undefined` if no file was published for it. */
async function loadArticle({ id, data }: NewsRecord): Promise<Article | undefined> {
  const folder = data.createtime?.slice(0, 10).replaceAll('-', '/')
  const response = await fetch(`${getEdition().serverUrl}/json/content/${folder}/${id}.detailjson`)
  if (response.ok) return response.json()
  if (response.status !== 404) throw new Error(`${response.status}`)
}

/** Font sizes in pixels for the values 1 to 4 of the user's setting. */
const FONT_SIZES = [15, 17, 20, 23]

const createTextStyle = () => `<base target="_blank"><style>
  body { display: flow-root; margin: 0; color: #1f2329; font: ${FONT_SIZES[Number(state.storage.fontSize ?? 2) - 1]}px/1.7 sans-serif; overflow-wrap: anywhere }
  body > :first-child { margin-top: 0 }
  img, video { display: block; max-width: 100%; height: auto; border-radius: 8px }
  audio { width: 100% }
</style>`

/** Creates a frame that shows HTML and runs no scripts. The frame grows with its content. */
function createTextFrame(html: string) {
  const frame = createElement('iframe', { srcdoc: createTextStyle() + html, title: '正文' })
  frame.sandbox.add('allow-same-origin', 'allow-popups')
  frame.onload = () => {
    const { body } = frame.contentDocument!
    new ResizeObserver(() => {
      frame.style.height = `${body.offsetHeight}px`
    }).observe(body)
  }
  return frame
}

const createVideo = (src: string, poster = '') =>
  createElement('video', { src, poster, controls: true, autoplay: true, playsInline: true })

function createContent({ data }: NewsRecord, { txt, picList = [], moVideoPath }: Article) {
  const cover = data.mCoverImg || data.mCoverImg_s
  return [
    ...(moVideoPath ? [createVideo(moVideoPath, cover)] : []),
    ...picList.map(({ imgPath, description }) =>
      createElement(
        'figure',
        {},
        createElement('img', { src: imgPath, alt: '', loading: 'lazy' }),
        createElement('figcaption', {}, description),
      ),
    ),
    ...(txt ? [createTextFrame(txt)] : []),
  ]
}

/** Creates the elements for news without a published article: cover image and short title. */
function createSummary({ data }: NewsRecord) {
  const cover = data.mCoverImg || data.mCoverImg_s || data.icon
  return [
    ...(cover ? [createElement('img', { src: cover, alt: '' })] : []),
    createElement('p', {}, toPlainText(data.shorttitle)),
  ]
}

/** Opens the host app's own page for an article. */
export function openArticle(record: NewsRecord) {
  const content = createElement('div', { className: 'content' })
  async function load() {
    content.replaceChildren()
    try {
      const article = await loadArticle(record)
      content.append(...(article ? createContent(record, article) : createSummary(record)))
    } catch {
      const retryButton = createElement('button', { className: 'retry', onclick: load }, '点击重试')
      content.append(createEmptyState('news', '正文没有加载出来', retryButton))
    }
  }
  void load()
  openScreen(
    createScreen(
      { title: '正文' },
      createElement(
        'article',
        {},
        createElement('h2', {}, titleOf(record)),
        createElement('p', { className: 'source' }, sourceOf(record)),
        content,
      ),
    ),
  )
}
