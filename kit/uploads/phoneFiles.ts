import { throwIfRejected } from '../api/responses'
import { promisify, openOnce, type ChosenImage, type ChosenVideo, type QvBridge } from '../host'
import type { HttpCall } from '../http'
import { base64ToFile } from './base64ToFile'

/** Stands for a file that the phone sends itself: the page knows its place there, and may have a thumbnail. */
export type PhoneFile = File & { place?: string }

export const standFor = (place: string, thumbnail = ''): PhoneFile =>
  Object.assign(new File([base64ToFile(thumbnail)], 'file'), { place })

export const placeOf = (file: PhoneFile) => file.place

let picks = 0

/**
 * Opens one of the phone's own pickers. Its answer counts as long as no other has been opened: one
 * that comes late must not put pictures beside a film, nor more of them than fit.
 */
export const pick = <Chosen>(what: string, open: (success: (chosen?: Chosen) => void) => void) =>
  promisify<Chosen | undefined>((done) =>
    openOnce(what, () => {
      const mine = ++picks
      open((chosen) => mine === picks && done(chosen))
    }),
  )

/** What people choose in the phone; none when they leave the picker. */
export async function pickPictures(qv: QvBridge, count: number) {
  const chosen = await pick<{ list?: ChosenImage[] }>('pictures', (success) =>
    qv.chooseImage({ count, success }),
  )
  return (chosen?.list ?? []).slice(0, count)
}

export async function pickFilm(qv: QvBridge) {
  const chosen = await pick<ChosenVideo>('film', (success) => qv.chooseVideo({ success }))
  return chosen?.path ? chosen : undefined
}

/** Milliseconds that the phone may take. */
const [SHORT, LONG] = [60_000, 30 * 60_000]

/**
 * Has the phone send a file and gives the server's answer. Rejects when there is none, or a refusal.
 * Whoever gives it up needn't wait for the phone, which goes on.
 *
 * @param read finds the server's answer in what the phone tells, and throws a refusal
 */
export async function sendByPhone<Answer>(
  send: (success: (answer: Answer) => void) => void,
  isFilm: boolean,
  onStart: HttpCall['onStart'] = () => {},
  read: (told: unknown) => unknown = throwIfRejected,
) {
  const givenUp = new Promise<undefined>((stop) => onStart(() => stop(undefined)))
  return read(await Promise.race([promisify(send, isFilm ? LONG : SHORT), givenUp])) as Answer
}
