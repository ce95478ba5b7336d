/*
 * Shows the reviews of one edition and the identities on a single HTML page, and takes the forms
 * that are posted back to the same path. A post is saved first and then answered with the page
 * rendered again, so the editor sees the new state at once.
 */
import { renderIdentities, saveIdentity } from '../../review/identities.ts'
import { renderDeskPage } from '../../review/deskPage.ts'
import { renderReviews, saveReview } from '../../review/reviews.ts'
import { RawResponse, type MockRequest, type Routes } from '../../server.ts'

const showReviewDesk = ({ edition }: MockRequest) =>
  edition &&
  new RawResponse(
    renderDeskPage(
      `${edition.name}审核台`,
      `<h1>${edition.name}审核台</h1>
  <p>市民写的内容在这里通过、退回或答复；新写的没人处理，一分钟后自动通过。<a href="/desk/">直播间的导播台</a></p>
  ${renderReviews(edition)}${renderIdentities()}`,
    ),
    'text/html',
  )

function saveForm(request: MockRequest) {
  if (!request.edition) return
  // A non-empty `userId` marks the form as one about an identity. Any other form counts as a
  // review of this edition.
  if (request.form.userId) saveIdentity(request.form)
  else saveReview(request.edition, request.form)
  return showReviewDesk(request)
}

/** The page on which editors approve, reject or answer what users have written. */
export default {
  'GET /review/': showReviewDesk,
  'POST /review/': saveForm,
} satisfies Routes
