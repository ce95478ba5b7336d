import { expect, test, vi } from 'vitest'
import type { QvBridge } from '../host'
import { pickFilm, pickPictures } from './phoneFiles'

test('pictures that the phone hands over late do not join the film that was chosen meanwhile', async () => {
  const answers: Record<string, (chosen: object) => void> = {}
  const picker =
    (name: string) =>
    ({ success }: { success: (chosen: object) => void }) =>
      (answers[name] = success)
  const qv = { chooseImage: picker('pictures'), chooseVideo: picker('film') }
  const taken = vi.fn()
  pickPictures(qv as unknown as QvBridge, 9).then(taken)
  const film = pickFilm(qv as unknown as QvBridge)

  answers.pictures!({ list: [{ path: '1.jpg' }] })
  answers.film!({ path: 'a.mp4' })
  expect(await film).toEqual({ path: 'a.mp4' })
  expect(taken).not.toHaveBeenCalled()
})
