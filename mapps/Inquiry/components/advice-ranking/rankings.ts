import { recordOf, type ApiResponse } from 'kit/api/responses'
import type { ResultPair } from 'kit/http'
import { getAreaRank, getFeildRank, type AdviceRankRow } from '#api/advice'

/** The largest counts first; equal ones as the server has them, also where `sort` mixes them up. */
export const sortRows = (rows: AdviceRankRow[]) =>
  rows
    .map((row, at) => ({ row, at }))
    .sort((a, b) => b.row.count - a.row.count || a.at - b.at)
    .map(({ row }) => row)

/** The ten largest of sorted rows, as columns stand: the largest one last. */
export const topOf = (rows: AdviceRankRow[]) => rows.slice(0, 10).reverse()

export const nameOf = (row: AdviceRankRow) => row.fieldName || row.regionalClassifyName

/** How large a count is beside the largest one, from 0 to 1. */
export const shareOf = ({ count }: AdviceRankRow, largest: AdviceRankRow) =>
  largest.count ? count / largest.count : 0

async function rowsOf(call: Promise<ResultPair<ApiResponse<AdviceRankRow[]>>>) {
  const rows = await recordOf(call)
  return rows && sortRows(rows)
}

/** What is counted about advice. */
export const rankings = [
  {
    name: '热点领域',
    title: '热点关注领域TOP10',
    icon: '/static/top_rank_field.svg',
    look: 'warm',
    load: () => rowsOf(getFeildRank()),
  },
  {
    name: '建言活跃度',
    title: '各县（市、区）建言活跃度TOP10',
    icon: '/static/top_rank_area.svg',
    look: 'cool',
    load: () => rowsOf(getAreaRank()),
  },
]

export type Ranking = (typeof rankings)[number]
