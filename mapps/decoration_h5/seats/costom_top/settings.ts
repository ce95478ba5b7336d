import { isInHost } from 'kit/host/env'
import type { ComponentRecord } from '#assembly'
import { readInstructions } from '#seats/instructions'

/** What an operator can choose of a top. */
interface Settings {
  /** Alias of the carousel behind it. */
  bgCode: string
  /** Alias of the channel that lists its functions. */
  gnCode: string
  /** Red, green and blue of its bar. */
  color: string
  /** Design pixels. */
  height: number | string
}

const HEIGHT = 650

export function settingsOf(record: ComponentRecord) {
  const {
    bgCode = '',
    gnCode = '',
    color = '43, 119, 198',
    height = bgCode || gnCode ? HEIGHT : 0,
  } = readInstructions<Settings>(record)
  const given = Number(height ?? HEIGHT)
  const wanted = Number.isFinite(given) ? given : HEIGHT
  /** Without a picture it stands for its functions, which only the phone has. */
  const isShown = !!bgCode || (isInHost() && (!!gnCode || !!wanted))
  return { bgCode, gnCode, color, height: wanted, isShown }
}
