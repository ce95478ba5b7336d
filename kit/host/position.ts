import { shallowRef } from 'vue'
import { isInHost } from './env'
import { promisify, callNative, retryIfSilent, type HostLocation } from './index'

/** In degrees, as Chinese maps count them. */
export interface Position {
  latitude: number
  longitude: number
}

type Told = HostLocation & Position

/** Where the phone was when it last told this window. */
export const position = shallowRef<Told>()

/** Milliseconds that a page waits. */
const PATIENCE = 3000

/** Who denies the phone their position is never answered: nobody in this window waits for it again. */
let isSilent = false
let asking: Promise<Told | undefined> | undefined

async function askPhone(): Promise<Told | undefined> {
  const told = await retryIfSilent(() =>
    promisify<HostLocation | undefined>((success) =>
      callNative({ actionName: 'getLocation', success }),
    ),
  )
  isSilent = false
  const [latitude, longitude] = [Number(told?.latitude), Number(told?.longitude)]
  if (!latitude || !longitude) return // the phone doesn't know
  const { toChineseMap } = await import('./chineseMap')
  return (position.value = { ...told, ...toChineseMap({ latitude, longitude }) })
}

function begin() {
  const question = askPhone()
    .catch((error) => {
      console.warn('The position is lost:', error)
      return undefined
    })
    .finally(() => {
      if (asking === question) asking = undefined
    })
  return question
}

/**
 * Where the phone is. When it doesn't say so soon, where it last was, or nothing. A late answer still
 * comes into `position`: whoever shows distances follows that.
 *
 * @param anew the reader has just asked for it, so that the phone gets another chance after a silence
 */
export async function locate(anew = false): Promise<Told | undefined> {
  if (!isInHost()) return
  if (isSilent && !anew) return position.value
  if (isSilent) asking = undefined
  const question = (asking ??= begin())
  return Promise.race([
    question,
    new Promise<Told | undefined>((over) =>
      setTimeout(() => {
        if (asking === question) isSilent = true
        over(position.value)
      }, PATIENCE),
    ),
  ])
}
