/*
 * Renders a site's review desk as an HTML page and applies the decisions posted from it. Both
 * handlers do nothing for a call without a site.
 */
import { changeIdentity, showIdentities } from '../../review/identities.ts'
import { deskPage } from '../../review/page.ts'
import { decide, showReviews } from '../../review/reviews.ts'
import { Reply, type Call, type Family } from '../../server.ts'

const show = ({ site }: Call) =>
  site &&
  new Reply(
    deskPage(
      `${site.name}审核台`,
      `<h1>${site.name}审核台</h1>
  <p>市民写的内容在这里通过、退回或答复；新写的没人处理，一分钟后自动通过。<a href="/desk/">直播间的导播台</a></p>
  ${showReviews(site)}${showIdentities()}`,
    ),
    'text/html',
  )

function act(call: Call) {
  if (!call.site) return
  // A `person` field marks a change of identity; any other form is a review decision.
  if (call.form.person) changeIdentity(call.form)
  else decide(call.site, call.form)
  return show(call)
}

/** Where the media centre's staff decides on what people write. */
export default { 'GET /review/': show, 'POST /review/': act } satisfies Family
