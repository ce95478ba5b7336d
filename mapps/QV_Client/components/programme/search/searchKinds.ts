import type { ListResponse, PageQuery } from 'kit/api/responses'
import type { ResultPair } from 'kit/http'
import { stringifyQuery } from 'kit/pages/route'
import { toast } from 'kit/ui/toast'
import { search, type ProgrammeSearchHit } from '#api/programme'
import { RADIO, TV, type PortalKind } from '#components/portal/kinds'
import { openEpisode } from '#components/portal/links'
import { VARIANTS, type Variant } from '#components/simulcast/variant'
import { formatDate } from '#utils/times'

export interface DateRange {
  startDate: string
  endDate: string
}

export interface Question extends DateRange {
  keyword: string
}

/** What the page was opened with, by name. */
type Given = (name: string) => string

/** What differs between the pages that search a programme. */
interface SearchKind {
  /** Whether there is nothing to search for without words. */
  needsKeyword: boolean
  /** The shape of a result's picture; without one, results are lines of text. */
  cover?: 'round' | 'wide'
  ask(
    question: Question,
    page: PageQuery,
    given: Given,
  ): Promise<ResultPair<ListResponse<ProgrammeSearchHit>>>
  open(hit: ProgrammeSearchHit, question: Question, given: Given): void
}

/** Whole episodes, which play on the page of their clips. */
const episodes = ({ folder, open }: Variant): SearchKind => ({
  needsKeyword: true,
  ask: (question, page, given) => search({ ...question, ...page, code: given('alias') }),
  open({ id }, { keyword, startDate, endDate }, given) {
    const params = { currentId: id, code: given('alias'), time: startDate, endDate, keyword }
    open(`${folder}/fragmentList?${stringifyQuery({ params: JSON.stringify(params) })}`)
  },
})

/** Recordings of a radio or TV programme, which play on the programme's own page. */
const recordings = (kind: PortalKind, cover: SearchKind['cover']): SearchKind => ({
  needsKeyword: false,
  cover,
  ask: ({ keyword, startDate, endDate }, page, given) =>
    search({
      keyword,
      startTime: startDate,
      endTime: endDate,
      ...page,
      code: given('code'),
      channelType: kind.type,
    }),
  open(hit, _question, given) {
    if (!hit.id) return toast('缺少节目内容')
    const programId = hit.programId ?? given('programId')
    const period = formatDate(hit.period)
    if (!programId || !period) return toast('缺少节目或期次，暂时无法打开详情')
    const [code, programName] = [given('code'), given('programName')]
    openEpisode(kind, { id: programId, code, programName }, { id: hit.id as number, period })
  },
})

export const kinds = {
  simulcast: episodes(VARIANTS.standard),
  jastel: episodes(VARIANTS.jastel),
  radio: recordings(RADIO, 'round'),
  television: recordings(TV, 'wide'),
}
