import { expect, test, vi } from 'vitest'
import type { QvBridge } from '../host'
import { pickFilm, pickPictures, sendByPhone } from './phoneFiles'

test('pictures that the phone hands over late do not join the film that was chosen meanwhile', async () => {
  const answers: Record<string, (chosen: object) => void> = {}
  const picker =
    (name: string) =>
    ({ success }: { success: (chosen: object) => void }) => {
      answers[name] = success
    }
  const qv = { chooseImage: picker('pictures'), chooseVideo: picker('film') }
  const taken = vi.fn()
  pickPictures(qv as unknown as QvBridge, 9).then(taken)
  const film = pickFilm(qv as unknown as QvBridge)

  answers.pictures!({ list: [{ path: '1.jpg' }] })
  answers.film!({ path: 'a.mp4' })
  expect(await film).toEqual({ path: 'a.mp4' })
  expect(taken).not.toHaveBeenCalled()
})

test.each([[undefined], [{ status: '500', msg: '文件过大' }]])(
  'a file is sent only if the server says so, not with %j',
  async (answer) => {
    await expect(sendByPhone((success) => success(answer), false)).rejects.toBeInstanceOf(Object)
    const taken = { status: '200', url: '1.jpg' }
    expect(await sendByPhone((success) => success(taken), false)).toBe(taken)
  },
)
