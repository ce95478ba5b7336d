import { dictionary } from '../../data/inquiry/dictionary.ts'
import { articleOf, findVote } from '../../data/inquiry/votes.ts'
import { Reply, type Family } from '../../server.ts'

/** What the inquiry publishes beside its services. */
export default {
  'GET /json/inquiry/dict_config.json': () => ({ data: dictionary }),
  'GET /json/inquiry/vote_:id.json'({ site, params }) {
    const vote = findVote(site!, params.id)
    return vote && { id: vote.id, title: vote.title, otherData: articleOf(site!, vote) }
  },
  /** The files that come with official replies. */
  'GET static/reply/:name': ({ params }) => new Reply(`附件 ${params.name}`, 'text/plain'),
} satisfies Family
