import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import { getJsonData } from '#api/files'
import { AS_READER, inquiryHttp } from '#http'

/** Two pictures side by side, of which readers vote for one. */
export interface DiscussVote {
  id: string
  title: string
  /** Markup. */
  content?: string
  image1Title?: string
  image2Title?: string
  image1FullPath?: string
  image2FullPath?: string
  button1Name?: string
  button2Name?: string
  /** Each side's share, as the server writes it. */
  button1Rate?: string
  button2Rate?: string
}

export type VoteButton = 'button1' | 'button2'

export const getVotePage = (page: PageQuery) =>
  inquiryHttp.post<ListResponse<DiscussVote>>('/commonapi/vote/findPage', page)

/** Votes for a side, or takes that vote back. */
export const doVote = (voteId: string, clickBtn: VoteButton) =>
  inquiryHttp.post<ApiResponse<Pick<DiscussVote, 'button1Rate' | 'button2Rate'>>>(
    '/commonapi/vote/doVote',
    { voteId, clickBtn },
    AS_READER,
  )

/** What is published beside a vote: the record of the article about it, as text. */
export const getVoteFile = (voteId: string) =>
  getJsonData<{ otherData?: string }>(`/json/inquiry/vote_${encodeURIComponent(voteId)}.json`)
