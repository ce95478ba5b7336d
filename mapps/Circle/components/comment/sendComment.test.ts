/*
 * Runs `sendComment` against mocked requests to check when a repeated call sends anew and when it
 * only looks through the reader's own comments. The mocked send stays unanswered unless a test
 * says otherwise, so a first attempt leaves open whether it arrived.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { formatTime } from 'kit/utils/format'
import { addContentComment, getMyCommentList } from '#api/comments'
import { sendComment } from './sendComment'

vi.mock('#api/comments')

const silence = [undefined, {}] as const
const done = [{}, undefined] as const
const comment = { contentId: 'post', pid: '', content: '沙发 ', type: 1 } as const
const listed = (content: string) =>
  vi.mocked(getMyCommentList).mockResolvedValue([
    {
      list: [
        {
          contentId: 'post',
          pid: '',
          content,
          createtime: formatTime(new Date(), 'YYYY-MM-DD HH:mm:ss'),
        },
      ] as never,
    },
    undefined,
  ])

beforeEach(() => {
  vi.resetAllMocks()
  vi.mocked(addContentComment).mockResolvedValue([...silence])
})

test('a comment that arrived without an answer is not sent again', async () => {
  vi.mocked(getMyCommentList).mockResolvedValue([...silence])
  expect(await sendComment(comment)).toBeTruthy()
  expect(await sendComment(comment), 'as long as nobody knows').toBeTruthy()
  // Listed without the trailing space that was sent; the two still match because names are built
  // from trimmed content.
  listed('沙发')
  expect(await sendComment(comment)).toBeUndefined()
  expect(addContentComment).toHaveBeenCalledOnce()

  // The earlier attempt is settled by now, so the same words go out as a new comment.
  vi.mocked(addContentComment).mockResolvedValue([...done])
  expect(await sendComment(comment), 'said once more on purpose').toBeUndefined()
  expect(addContentComment).toHaveBeenCalledTimes(2)
})

test('a comment that never arrived is sent again', async () => {
  // The list can be read but holds other words, which shows that the comment did not arrive.
  listed('板凳')
  expect(await sendComment(comment)).toBeTruthy()
  vi.mocked(addContentComment).mockResolvedValue([...done])
  expect(await sendComment(comment)).toBeUndefined()
  expect(addContentComment).toHaveBeenCalledTimes(2)
})
