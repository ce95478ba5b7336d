import { editions, type Edition } from '../../editions.ts'
import { createDice, times } from '../images/pen.ts'
import { picture, today } from './common.ts'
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
import { createWriter, type Theme } from './writing.ts'

/** What a page of a paper is called, and what it reports on. */
const PAGES: Record<string, Theme> = {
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

/** The papers of a house, with the pages of each. */
const PAPERS: [code: string, name: string, pages: string][] = [
  ['rb', '{place}日报', '要闻 民生 经济 平安 乡村 教育 文旅 体育'],
  ['wb', '{place}晚报', '民生 平安 健康 寻味 体育 文旅'],
  ['ncb', '乡村周刊', '乡村 经济 寻味 健康'],
  ['jkb', '健康导报', '健康 民生 教育 体育'],
]

interface Paper {
  code: string
  name: string
  /** Its picture where papers stand side by side. */
  thumb: string
  site: Edition
  pages: string[]
}

/** The papers of an edition; a group of newspapers has more than others. */
export const papersOf = (site: Edition): Paper[] =>
  PAPERS.slice(0, ['brastel', 'iskard', 'pvtr'].includes(site.host) ? 4 : 2).map(
    ([short, name, pages]) => {
      const code = site.host.replace('-', '') + short
      return {
        code,
        site,
        pages: pages.split(' '),
        name: name.replace('{place}', site.place),
        thumb: `https://static.velmor.example/epaper/logo/${code}.svg`,
      }
    },
  )

/** A paper by its code, which no other edition uses. */
export const findPaper = (code: unknown) =>
  editions.flatMap(papersOf).find((paper) => paper.code === code)

/** Papers appear daily, and back issues are kept since then. */
const FIRST_DAY = '2024-01-01'
const isIssued = (date: string) =>
  /^\d{4}-\d\d-\d\d$/.test(date) && date >= FIRST_DAY && date <= today()

const articleId = ({ code }: Paper, date: string, page: number, nth: number) =>
  [code, date.replaceAll('-', ''), page + 1, nth + 1].join('_')

/** How many articles a page has; one of them leads it. */
const countOn = (paper: Paper, date: string, page: number) =>
  Math.floor(createDice(`${paper.code}/${date}/${page}`).between(4, 8))

/** An article as it is printed. */
function printed(paper: Paper, date: string, page: number, nth: number) {
  const theme = PAGES[paper.pages[page]!]!
  const id = articleId(paper, date, page, nth)
  const first = Math.floor(createDice(`${paper.code}/${date}`).between(0, theme.stories.length))
  const story = theme.stories[(first + nth) % theme.stories.length]!
  const write = createWriter(paper.site, { ...story.words }, id)
  return { id, theme, story, write, title: write(story.title).replace(/<[^>]*>/g, '') }
}

/** An issue with its pages; nothing for a day on which there was none. */
export function issueOf(paper: Paper, date: string) {
  if (!isIssued(date)) return
  return {
    code: paper.code,
    name: paper.name,
    periodTime: date,
    editionList: paper.pages.map((name, page) => ({
      id: `${paper.code}_${date.replaceAll('-', '')}_${page + 1}`,
      editionNo: page + 1,
      editionName: name,
      editionImg: `https://static.velmor.example/epaper/pages/${paper.code}/${date}/${page + 1}.svg`,
      articleList: times(countOn(paper, date, page), (nth) => {
        const { id, title } = printed(paper, date, page, nth)
        return { id, title }
      }),
    })),
  }
}

/** What the leading article of a page shows. */
export const coverOf = (paper: Paper, date: string, page: number) =>
  printed(paper, date, page, 0).story.cover

/** The latest issue of a paper, as a list of papers tells of it. */
export function latestOf(paper: Paper) {
  const { code, name, periodTime, editionList } = issueOf(paper, today())!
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

/** An article with its text; nothing for an unknown one. */
export function findPrinted(id: string) {
  const [code, day = '', page, nth] = id.split('_')
  const paper = findPaper(code)
  const date = day.replace(/^(\d{4})(\d\d)(\d\d)$/, '$1-$2-$3')
  const [pageAt, nthAt] = [Number(page) - 1, Number(nth) - 1]
  const isThere = paper?.pages[pageAt] && isIssued(date) && nthAt < countOn(paper, date, pageAt)
  if (!paper || !isThere || !(nthAt >= 0)) return

  const { theme, story, write, title } = printed(paper, date, pageAt, nthAt)
  const dice = createDice(id)
  const texts = [
    `本报讯（记者 {name2}）${story.lead}`,
    ...(story.body ?? []),
    ...theme.voices,
    ...theme.closings,
  ].map(write)
  return {
    id,
    title,
    periodTime: date,
    editionName: paper.pages[pageAt]!,
    pretitle: dice.chance(0.3) ? `${paper.site.place}${paper.pages[pageAt]}观察` : '',
    subtitle: dice.chance(0.4) ? write('记者走进{town}实地采访') : '',
    picList: times(nthAt ? dice.between(0, 2) : 2, (at) => ({
      id: `${id}_${at + 1}`,
      url: picture(story.cover, `${id}${at}`, 960, 640),
      ...(!at && { picText: write('<p>图为{town}一角。<em>{name3} 摄</em></p>') }),
    })),
    content: texts.map((text) => `<p>${text}</p>`).join(''),
    txt: texts.join('\n'),
  }
}
