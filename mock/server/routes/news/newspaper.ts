import { today } from '../../data/common.ts'
import { coverOf, findPaper, findPrinted, issueOf, latestOf, papersOf } from '../../data/papers.ts'
import { paperLogo, paperPage } from '../../images/paper.ts'
import { signedWith } from '../../requestFields.ts'
import { Reply, type Family } from '../../server.ts'

const missing = { status: '404', msg: '没有这一期报纸' }
const found = (record?: object) => (record ? { status: '200', ...record } : missing)

const issueBy = (code: unknown, date: unknown) => {
  const paper = findPaper(code)
  return paper && issueOf(paper, String(date))
}

const NEWSPAPER = '/newspaperapi/api/newspaper'

/** The papers: their issues, their articles, and how their pages look. */
export default {
  [`POST ${NEWSPAPER}/getLastPeriodList`]: signedWith('userId', ({ site }) => ({
    status: '200',
    list: papersOf(site!).map(latestOf),
  })),
  [`POST ${NEWSPAPER}/getPeriodInfo`]: signedWith('code date', ({ form }) =>
    found(issueBy(form.code, form.date)),
  ),
  [`POST ${NEWSPAPER}/getArticleInfo`]: signedWith('articleId', ({ form }) =>
    found(findPrinted(String(form.articleId))),
  ),
  [`POST ${NEWSPAPER}/getLastPeriodTimeByCode`]: signedWith('code', ({ form }) =>
    found(findPaper(form.code) && { periodTime: today() }),
  ),

  // Editions without web pages of their own keep theirs at servers that all share.
  'GET */epaper/json/:month/:code/:date.json': ({ params: { month, code, date } }) =>
    date!.startsWith(`${month}-`) ? issueBy(code, date) : undefined,

  'GET static/epaper/pages/:code/:date/:number.svg'({ params }) {
    const paper = findPaper(params.code)
    const number = Number(params.number)
    const page = issueBy(params.code, params.date)?.editionList[number - 1]
    if (!paper || !page) return
    const drawn = paperPage({
      paper: paper.name,
      colour: paper.site.color,
      date: params.date!,
      number,
      name: page.editionName,
      cover: coverOf(paper, params.date!, number - 1),
      titles: page.articleList.map(({ title }) => title),
    })
    return new Reply(drawn, 'image/svg+xml')
  },
  'GET static/epaper/logo/:code.svg'({ params }) {
    const paper = findPaper(params.code)
    return paper && new Reply(paperLogo(paper.name, paper.site.color), 'image/svg+xml')
  },
} satisfies Family
