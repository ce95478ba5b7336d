/*
 * Runs the sender through the real delivery logic against a mocked posts API, so what is tested is
 * how consecutive tries of one form hang together. The first save leaves its outcome open, and the
 * listing then decides whether the next try saves again, changes the post that was found, or fails
 * because nobody can tell.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { deliver } from 'kit/submission/deliver'
import { getUserCityContentList, saveOrdinaryContent, updateOrdinaryContent } from '#api/posts'
import type { PostForm } from '#api/posts'
import { createSender } from './sendPost'

vi.mock('#api/posts')

const silence = [undefined, {}] as const
const done = [{}, undefined] as const
const post = { fileIds: 'a,b', title: '早市' } as PostForm
/**
 * Each id serves as both the post's and its file's, so 'b' in the listing matches the files 'a,b'
 * of the post that was sent.
 */
const listOf = (...ids: string[]) =>
  vi
    .mocked(getUserCityContentList)
    .mockResolvedValue([{ list: ids.map((id) => ({ id, files: [{ id }] })) as never }, undefined])

beforeEach(() => {
  // Resetting drops the results that a test has set, so the defaults have to follow it.
  vi.resetAllMocks()
  vi.mocked(saveOrdinaryContent).mockResolvedValue([...silence])
  vi.mocked(updateOrdinaryContent).mockResolvedValue([...done])
})

/** Tries to send what a form holds; gives why that failed. */
function write() {
  const form = Symbol('form')
  // One form and one sender serve all tries, since the sender remembers which posts may have been
  // saved.
  const sender = createSender(false)
  return async (post: PostForm) => {
    const delivery = { send: () => sender.send(post), wasReceived: () => sender.wasReceived(post) }
    return (await deliver(form, delivery))![1]
  }
}

test('a post that was saved without an answer is changed at the next try, not sent again', async () => {
  const send = write()
  vi.mocked(getUserCityContentList).mockResolvedValue([...silence])
  expect(await send(post)).toBeTruthy()
  expect(await send(post), 'as long as nobody knows').toBeTruthy()

  // The post is recognised by file 'b' of the first try, although the form by now holds only 'c'.
  listOf('x', 'b')
  vi.mocked(updateOrdinaryContent).mockResolvedValueOnce([...silence])
  const changed = { ...post, title: '早市真热闹', fileIds: 'c' }
  expect(await send(changed), 'the change may be lost, too').toBeTruthy()
  expect(await send(changed)).toBeUndefined()
  expect(saveOrdinaryContent).toHaveBeenCalledOnce()
  expect(updateOrdinaryContent).toHaveBeenCalledTimes(2)
  expect(updateOrdinaryContent).toHaveBeenCalledWith({ ...changed, id: 'b' })
})

test('a post that never arrived is sent again', async () => {
  const send = write()
  listOf('x')
  expect(await send(post)).toBeTruthy()
  vi.mocked(saveOrdinaryContent).mockResolvedValue([...done])
  expect(await send(post)).toBeUndefined()
  expect(saveOrdinaryContent).toHaveBeenCalledTimes(2)
})
