import type { Edition } from '../../editions.ts'
import { pendingReviews, type Review } from '../data/reviews.ts'
import { escapeHtml } from '../html.ts'
import type { Fields } from '../requestBody.ts'

/** Number of reviews of each kind that are visible at first. */
const VISIBLE_COUNT = 3

/** Maximum length of the displayed text, in characters. */
const MAX_LENGTH = 80

const ANSWER_FIELDS = `<input name="message" aria-label="答复" placeholder="答复，空着就用标准答复">
  <button name="approvedId" value="$id">答复</button>`
const DECISION_FIELDS = `<input name="message" aria-label="理由" placeholder="不通过的理由">
  <button name="rejectedId" value="$id">不通过</button><button name="approvedId" value="$id">通过</button>`

/** Renders a form for a review. After the form was sent, the page scrolls to the reviews of the same kind. */
const renderReview = ({ id, kind, title, content = '', needsAnswer }: Review) =>
  `<article><b>${escapeHtml(title)}</b><p>${escapeHtml(content.slice(0, MAX_LENGTH))}</p>
  <form method="post" action="#${kind}" class="line">${(needsAnswer ? ANSWER_FIELDS : DECISION_FIELDS).replaceAll('$id', id)}</form></article>`

/** Renders everything that waits for a decision or an answer, grouped by kind. */
export function renderReviews(edition: Edition) {
  const reviews = pendingReviews(edition)
  return [...new Set(reviews.map(({ kind }) => kind))]
    .map((kind) => {
      const forms = reviews.filter((review) => review.kind === kind).map(renderReview)
      const visibleForms = forms.slice(0, VISIBLE_COUNT)
      const hiddenForms = forms.slice(VISIBLE_COUNT)
      const details = `<details><summary>还有 ${hiddenForms.length} 个</summary>${hiddenForms.join('')}</details>`
      return `<h2 id="${kind}">${kind}</h2>${visibleForms.join('')}${hiddenForms.length ? details : ''}`
    })
    .join('')
}

/** Saves the decision or answer that was sent with one of the forms. */
export function saveReview(edition: Edition, { approvedId, rejectedId, message }: Fields) {
  const review = pendingReviews(edition).find(({ id }) => id === (approvedId ?? rejectedId))
  review?.decide(!!approvedId, String(message ?? '').trim())
}
