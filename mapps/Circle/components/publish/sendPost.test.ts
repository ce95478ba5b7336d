import { beforeEach, expect, test, vi } from 'vitest'
import { getUserCityContentList, saveOrdinaryContent, updateOrdinaryContent } from '#api/posts'
import type { PostForm } from '#api/posts'
import { createSender } from './sendPost'

vi.mock('#api/posts')

const silence = [undefined, {}] as const
const done = [{}, undefined] as const
const post = { fileIds: 'a,b', title: '早市' } as PostForm
const listOf = (...ids: string[]) =>
  vi
    .mocked(getUserCityContentList)
    .mockResolvedValue([{ list: ids.map((id) => ({ id, files: [{ id }] })) as never }, undefined])

beforeEach(() => {
  vi.resetAllMocks()
  vi.mocked(saveOrdinaryContent).mockResolvedValue([...silence])
  vi.mocked(updateOrdinaryContent).mockResolvedValue([...done])
})

test('a post that was saved without an answer is changed at the next try, not sent again', async () => {
  const send = createSender(false)
  vi.mocked(getUserCityContentList).mockResolvedValue([...silence])
  expect(await send(post)).toBeTruthy()
  expect(await send(post), 'as long as nobody knows').toBeTruthy()

  listOf('x', 'b')
  expect(await send({ ...post, title: '早市真热闹', fileIds: 'c' })).toBeUndefined()
  expect(saveOrdinaryContent).toHaveBeenCalledOnce()
  expect(updateOrdinaryContent).toHaveBeenCalledWith({ id: 'b', title: '早市真热闹', fileIds: 'c' })
})

test('a post that never arrived is sent again', async () => {
  const send = createSender(false)
  listOf('x')
  expect(await send(post)).toBeTruthy()
  vi.mocked(saveOrdinaryContent).mockResolvedValue([...done])
  expect(await send(post)).toBeUndefined()
  expect(saveOrdinaryContent).toHaveBeenCalledTimes(2)
})
