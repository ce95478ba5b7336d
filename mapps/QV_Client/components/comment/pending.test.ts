/*
 * Checks where a reader's waiting and newly posted comments land among the published ones. The
 * tables name a comment by its hour, `10`, or `10/11` for a reply under that one. `comment` builds
 * records from such names, and `names` turns the results back into one string, so that a single
 * comparison covers both order and nesting.
 */
import { expect, test, vi } from 'vitest'
import type { CommentItem } from '#api/user'
import { insertPostedComment, mergePendingComments } from './pending'

// Noon lies after all hours used below. With nothing shown before a page, `mergePendingComments`
// takes the present as its upper limit, so an earlier clock would drop the waiting comments.
vi.useFakeTimers({ now: new Date(2027, 0, 31, 12) })

/** A comment that is named after the hour at which it was written: `10` or, under that one, `10/11`. */
function comment(name: string, ...list: CommentItem[]) {
  // `10/11` reversed gives the hour `11` and the parent `10`; a plain `10` leaves the parent
  // undefined.
  const [hour, firstCommentId] = name.split('/').reverse()
  const createTime = `2027-01-31 ${hour}:00:00`
  // Without replies a 0 is spread, which adds no `list`, so `names` writes no brackets.
  return { id: name, createTime, firstCommentId, ...(list.length && { list }) } as CommentItem
}

/** The names of comments, with those that stand under them. */
const names = (comments: CommentItem[]): string =>
  comments.map(({ id, list }) => (list ? `${id} (${names(list)})` : id)).join(' ')

// In the second case the page ends at 06 and the rows before it end at 10. Only 07 lies between,
// so 11 and 05 are left out.
test.each<[string, Parameters<typeof mergePendingComments>[0], string, string[]]>([
  [
    'the newest goes first',
    { page: [comment('10'), comment('08')], shown: [], isLast: false, pending: [comment('11')] },
    '11 10 08',
    [],
  ],
  [
    'older ones than the page belong to a later one, younger ones to an earlier one',
    {
      page: [comment('08'), comment('06')],
      shown: [comment('10')],
      isLast: false,
      pending: [comment('11'), comment('07'), comment('05')],
    },
    '08 07 06',
    [],
  ],
  [
    'the last page takes all that are older',
    { page: [comment('08')], shown: [comment('10')], isLast: true, pending: [comment('05')] },
    '08 05',
    [],
  ],
  [
    'an empty list shows them alone',
    { page: [], shown: [], isLast: true, pending: [comment('07'), comment('09')] },
    '09 07',
    [],
  ],
  [
    'replies go under their comment, or wait for its page',
    {
      page: [comment('10', comment('10/11')), comment('08')],
      shown: [],
      isLast: true,
      pending: [comment('08/09'), comment('05/06'), comment('10/10')],
    },
    '10 (10/11 10/10) 08 (08/09)',
    [],
  ],
  [
    'what the server has published, replies too, is not shown again',
    {
      page: [comment('10', comment('10/11')), comment('08')],
      shown: [],
      isLast: true,
      pending: [comment('10/11'), comment('08'), comment('09')],
    },
    '10 (10/11) 09 08',
    ['10/11', '08'],
  ],
  [
    'under a comment stand the replies to it alone',
    {
      page: [comment('08/10')],
      shown: [],
      isLast: true,
      pending: [comment('11'), comment('08/09'), comment('07/09')],
      parentId: '08',
    },
    '08/10 08/09',
    [],
  ],
])('%s', (_case, merge, rows, published) => {
  const merged = mergePendingComments(merge)
  expect(names(merged.rows)).toBe(rows)
  expect(merged.published).toEqual(published)
})

// `05/06` finds no parent in the list and `10/10` stands there already, so both leave it
// unchanged.
test.each([
  ['11', '', '11 10 (10/10) 08'],
  ['10/11', '', '10 (10/11 10/10) 08'],
  ['08/09', '', '10 (10/10) 08 (08/09)'],
  ['05/06', '', '10 (10/10) 08'],
  ['10/10', '', '10 (10/10) 08'],
  ['01/11', '01', '01/11 10 (10/10) 08'],
])('%s, just posted, in the list under "%s"', (posted, parentId, shown) => {
  const comments = [comment('10', comment('10/10')), comment('08')]
  insertPostedComment(comments, comment(posted), parentId)
  expect(names(comments)).toBe(shown)
})
