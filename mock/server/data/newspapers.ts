import { editions, type Edition } from '../../editions.ts'
import { createRandom } from '../random.ts'
import { times } from '../times.ts'
import { imageUrl, today } from './common.ts'
import { affairs } from './stories/affairs.ts'
import { country } from './stories/country.ts'
import { culture } from './stories/culture.ts'
import { economy } from './stories/economy.ts'
import { education } from './stories/education.ts'
import { food } from './stories/food.ts'
import { health } from './stories/health.ts'
import { life } from './stories/life.ts'
import { safety } from './stories/safety.ts'
import { sport } from './stories/sport.ts'
import { createRenderer, type Subject } from './storyTemplates.ts'

/** Templates for the articles on a newspaper page, by the name of the page. */
const PAGE_SUBJECTS: Record<string, Subject> = {
  要闻: affairs,
  民生: life,
  经济: economy,
  平安: safety,
  乡村: country,
  教育: education,
  健康: health,
  文旅: culture,
  体育: sport,
  寻味: food,
}

/** Newspapers with the names of their pages. */
const NEWSPAPERS: [codeSuffix: string, name: string, pages: string][] = [
  ['rb', '{place}日报', '要闻 民生 经济 平安 乡村 教育 文旅 体育'],
  ['wb', '{place}晚报', '民生 平安 健康 寻味 体育 文旅'],
  ['ncb', '乡村周刊', '乡村 经济 寻味 健康'],
  ['jkb', '健康导报', '健康 民生 教育 体育'],
]

/** Subdomains of the editions that have all newspapers. Others have only the first two. */
const EDITIONS_WITH_ALL_NEWSPAPERS = ['brastel', 'iskard', 'pvtr']

interface Newspaper {
  /** Unique across all editions. */
  code: string
  name: string
  /** URL of the logo. */
  thumb: string
  edition: Edition
  /** Names of the newspaper's pages. */
  pages: string[]
}

export function newspapersOf(edition: Edition): Newspaper[] {
  const count = EDITIONS_WITH_ALL_NEWSPAPERS.includes(edition.subdomain) ? 4 : 2
  return NEWSPAPERS.slice(0, count).map(([codeSuffix, name, pages]) => {
    const code = edition.subdomain.replace('-', '') + codeSuffix
    return {
      code,
      edition,
      pages: pages.split(' '),
      name: name.replace('{place}', edition.region),
      thumb: `https://static.velmor.example/epaper/logo/${code}.svg`,
    }
  })
}

export const findNewspaper = (code: unknown) =>
  editions.flatMap(newspapersOf).find((newspaper) => newspaper.code === code)

/** Date of the first issue. Since then, a new issue has appeared every day. */
const FIRST_DATE = '2024-01-01'
const hasIssue = (date: string) =>
  /^\d{4}-\d\d-\d\d$/.test(date) && date >= FIRST_DATE && date <= today()

const articleIdOf = ({ code }: Newspaper, date: string, pageIndex: number, index: number) =>
  [code, date.replaceAll('-', ''), pageIndex + 1, index + 1].join('_')

const countArticles = (newspaper: Newspaper, date: string, pageIndex: number) =>
  Math.floor(createRandom(`${newspaper.code}/${date}/${pageIndex}`).between(4, 8))

/** Chooses the story of an article and creates its title. */
function createArticle(newspaper: Newspaper, date: string, pageIndex: number, index: number) {
  const subject = PAGE_SUBJECTS[newspaper.pages[pageIndex]!]!
  const { stories } = subject
  const id = articleIdOf(newspaper, date, pageIndex, index)
  const firstIndex = Math.floor(
    createRandom(`${newspaper.code}/${date}`).between(0, stories.length),
  )
  const story = stories[(firstIndex + index) % stories.length]!
  const render = createRenderer(newspaper.edition, { ...story.placeholderValues }, id)
  return { id, subject, story, render, title: render(story.title).replace(/<[^>]*>/g, '') }
}

/** Returns an issue with its pages, or `undefined` if there is no issue on this date. */
export function findIssue(newspaper: Newspaper, date: string) {
  if (!hasIssue(date)) return
  const { code, name, pages } = newspaper
  return {
    code,
    name,
    periodTime: date,
    editionList: pages.map((pageName, pageIndex) => ({
      id: `${code}_${date.replaceAll('-', '')}_${pageIndex + 1}`,
      editionNo: pageIndex + 1,
      editionName: pageName,
      editionImg: `https://static.velmor.example/epaper/pages/${code}/${date}/${pageIndex + 1}.svg`,
      articleList: times(countArticles(newspaper, date, pageIndex), (index) => {
        const { id, title } = createArticle(newspaper, date, pageIndex, index)
        return { id, title }
      }),
    })),
  }
}

/**
 * Returns what the image on a newspaper page shows, such as `city/hall`. It fits the first article on the
 * page.
 */
export const pageCoverOf = (newspaper: Newspaper, date: string, pageIndex: number) =>
  createArticle(newspaper, date, pageIndex, 0).story.cover

/** Returns the summary of a newspaper's latest issue. */
export function latestIssueOf(newspaper: Newspaper) {
  const { code, name, periodTime, editionList } = findIssue(newspaper, today())!
  return {
    id: `${code}_latest`,
    code,
    name,
    periodTime,
    periodImg: editionList[0]!.editionImg,
    editionCount: editionList.length,
    articleCount: editionList.flatMap(({ articleList }) => articleList).length,
  }
}

/** Parses the id of an article. Returns `undefined` if there is no such article. */
function parseArticleId(id: string) {
  const [code, compactDate = '', pageNumber, number] = id.split('_')
  const newspaper = findNewspaper(code)
  const date = compactDate.replace(/^(\d{4})(\d\d)(\d\d)$/, '$1-$2-$3')
  const pageIndex = Number(pageNumber) - 1
  const index = Number(number) - 1
  if (!newspaper?.pages[pageIndex] || !hasIssue(date)) return
  const isValidIndex = index >= 0 && index < countArticles(newspaper, date, pageIndex)
  return isValidIndex ? { newspaper, date, pageIndex, index } : undefined
}

/** Returns an article with its text, or `undefined` if there is no such article. */
export function findNewspaperArticle(id: string) {
  const position = parseArticleId(id)
  if (!position) return
  const { newspaper, date, pageIndex, index } = position
  const pageName = newspaper.pages[pageIndex]!
  const { subject, story, render, title } = createArticle(newspaper, date, pageIndex, index)
  const random = createRandom(id)
  const texts = [
    `本报讯（记者 {name2}）${story.lead}`,
    ...(story.body ?? []),
    ...subject.quotes,
    ...subject.closings,
  ].map(render)
  return {
    id,
    title,
    periodTime: date,
    editionName: pageName,
    pretitle: random.chance(0.3) ? `${newspaper.edition.region}${pageName}观察` : '',
    subtitle: random.chance(0.4) ? render('记者走进{town}实地采访') : '',
    picList: times(index ? random.between(0, 2) : 2, (imageIndex) => ({
      id: `${id}_${imageIndex + 1}`,
      url: imageUrl(story.cover, `${id}${imageIndex}`, 960, 640),
      ...(!imageIndex && { picText: render('<p>图为{town}一角。<em>{name3} 摄</em></p>') }),
    })),
    content: texts.map((text) => `<p>${text}</p>`).join(''),
    txt: texts.join('\n'),
  }
}
