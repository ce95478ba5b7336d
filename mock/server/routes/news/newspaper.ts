/*
 * Answers newspaper lookups in two forms: the API routes return objects with a `status`, while the
 * file routes return a bare issue or an SVG drawn on request. Issues are looked up through
 * `findIssueByCode` in both. Only the list of latest issues uses the request's edition; the other
 * routes go by code or article id. The JSON file route also needs a month folder that starts the
 * date, such as `2024-05` for `2024-05-17`.
 */
import { today } from '../../data/common.ts'
import {
  findIssue,
  findNewspaper,
  findNewspaperArticle,
  latestIssueOf,
  newspapersOf,
  pageCoverOf,
} from '../../data/newspapers.ts'
import { drawNewspaperLogo, drawNewspaperPage } from '../../images/newspaper.ts'
import { requireSignedFields } from '../../requestFields.ts'
import { RawResponse, type MockRequest, type Routes } from '../../server.ts'

/**
 * Reports a missing record in the body. The record is spread after `status`, so a `status` of its
 * own would replace '200'.
 */
const recordOr404 = (record?: object) =>
  record ? { status: '200', ...record } : { status: '404', msg: '没有这一期报纸' }

/**
 * An unknown code ends the lookup before `findIssue`, so callers can treat it like a missing
 * issue.
 */
function findIssueByCode(code: unknown, date: unknown) {
  const newspaper = findNewspaper(code)
  return newspaper && findIssue(newspaper, String(date))
}

/** Returns the image of a newspaper page. */
function getPageImage({ params }: MockRequest) {
  const newspaper = findNewspaper(params.code)
  const number = Number(params.number)
  // Page numbers in URLs start at 1: `3.svg` shows `editionList[2]`. For `0.svg` or a name that
  // isn't a number, the index matches no page, and the handler returns nothing.
  const page = findIssueByCode(params.code, params.date)?.editionList[number - 1]
  if (!newspaper || !page) return
  const svg = drawNewspaperPage({
    paper: newspaper.name,
    color: newspaper.edition.color,
    date: params.date!,
    number,
    name: page.editionName,
    cover: pageCoverOf(newspaper, params.date!, number - 1),
    titles: page.articleList.map(({ title }) => title),
  })
  return new RawResponse(svg, 'image/svg+xml')
}

/**
 * The color comes from the newspaper's own edition, not from the request's.
 */
function getLogo({ params }: MockRequest) {
  const newspaper = findNewspaper(params.code)
  if (!newspaper) return
  return new RawResponse(
    drawNewspaperLogo(newspaper.name, newspaper.edition.color),
    'image/svg+xml',
  )
}

const API = '/newspaperapi/api/newspaper'

/** Newspapers: issues, articles and images of the pages. */
export default {
  [`POST ${API}/getLastPeriodList`]: requireSignedFields('userId', ({ edition }) => ({
    status: '200',
    list: newspapersOf(edition!).map(latestIssueOf),
  })),
  [`POST ${API}/getPeriodInfo`]: requireSignedFields('code date', ({ form }) =>
    recordOr404(findIssueByCode(form.code, form.date)),
  ),
  [`POST ${API}/getArticleInfo`]: requireSignedFields('articleId', ({ form }) =>
    recordOr404(findNewspaperArticle(String(form.articleId))),
  ),
  [`POST ${API}/getLastPeriodTimeByCode`]: requireSignedFields('code', ({ form }) =>
    recordOr404(findNewspaper(form.code) && { periodTime: today() }),
  ),

  /**
   * Issues of newspapers. All servers have these files, because some editions load them from a shared server.
   */
  'GET */epaper/json/:month/:code/:date.json': ({ params: { month, code, date } }) =>
    date!.startsWith(`${month}-`) ? findIssueByCode(code, date) : undefined,

  'GET static/epaper/pages/:code/:date/:number.svg': getPageImage,
  'GET static/epaper/logo/:code.svg': getLogo,
} satisfies Routes
