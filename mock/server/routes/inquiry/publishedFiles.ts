import { dictionary } from '../../data/inquiry/dictionary.ts'
import { findVote, voteArticleOf } from '../../data/inquiry/votes.ts'
import { RawResponse, type Routes } from '../../server.ts'

/** Published files of the inquiry app: the dictionary, the articles of votes and attachments of replies. */
export default {
  'GET /json/inquiry/dict_config.json': () => ({ data: dictionary }),
  'GET /json/inquiry/vote_:id.json'({ edition, params }) {
    const vote = findVote(edition!, params.id)
    return vote && { id: vote.id, title: vote.title, otherData: voteArticleOf(edition!, vote) }
  },
  'GET static/reply/:name': ({ params }) => new RawResponse(`附件 ${params.name}`, 'text/plain'),
} satisfies Routes
