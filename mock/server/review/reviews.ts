import type { Edition } from '../../editions.ts'
import type { Fields } from '../../fields.ts'
import { reviewsOf, type Review } from '../data/reviews.ts'
import { escape } from '../html.ts'

/** How many of a kind stand there at once, the latest. */
const FIRST = 3

/** So much of a text tells what it is about. */
const LENGTH = 80

const ANSWER = `<input name="words" aria-label="答复" placeholder="答复，空着就用标准答复">
  <button name="passed" value="$id">答复</button>`
const DECISION = `<input name="words" aria-label="理由" placeholder="不通过的理由">
  <button name="refused" value="$id">不通过</button><button name="passed" value="$id">通过</button>`

/** Whoever decides stays among things of that kind. */
const row = ({ id, kind, title, content = '', isAnswered }: Review) =>
  `<article><b>${escape(title)}</b><p>${escape(content.slice(0, LENGTH))}</p>
  <form method="post" action="#${kind}" class="line">${(isAnswered ? ANSWER : DECISION).replaceAll('$id', id)}</form></article>`

/** What waits for somebody's decision, by its kind. */
export function showReviews(site: Edition) {
  const all = reviewsOf(site)
  return [...new Set(all.map(({ kind }) => kind))]
    .map((kind) => {
      const rows = all.filter((one) => one.kind === kind)
      const older = rows.splice(FIRST).map(row)
      const rest = `<details><summary>还有 ${older.length} 个</summary>${older.join('')}</details>`
      return `<h2 id="${kind}">${kind}</h2>${rows.map(row).join('')}${older.length ? rest : ''}`
    })
    .join('')
}

export function decide(site: Edition, { passed, refused, words }: Fields) {
  const review = reviewsOf(site).find(({ id }) => id === (passed ?? refused))
  review?.decide(!!passed, String(words ?? '').trim())
}
