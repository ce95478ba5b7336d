import { formatDuration } from 'kit/utils/format'
import type { HistoryEntry, HistoryKind } from './hostHistory'

/** Whole seconds; none for what is no length of time. */
function toSeconds(time: unknown, perSecond = 1) {
  const seconds = Number(time ?? 0) / perSecond
  return seconds > 0 && isFinite(seconds) ? Math.floor(seconds) : 0
}

/** The host counts what was heard in milliseconds. */
const timesOf = (kind: HistoryKind, entry: HistoryEntry) =>
  kind === 'radio'
    ? { reached: toSeconds(entry.progress, 1000), duration: toSeconds(entry.length, 1000) }
    : {
        reached: toSeconds(entry.currentSecond || entry.progress),
        duration: toSeconds(entry.durationSecond || entry.length),
      }

/** How far a programme was watched or heard. */
export function progressOf(kind: HistoryKind, entry: HistoryEntry) {
  const { reached, duration } = timesOf(kind, entry)
  const isFinished = (kind === 'tv' && !!entry.isFinished) || (duration > 0 && reached >= duration)
  const shown = isFinished ? duration : reached
  return {
    isFinished,
    /** Seconds at which it goes on. */
    reached,
    /** "03:07 / 45:00"; empty when nobody knows the length. */
    label: duration ? `${formatDuration(shown)} / ${formatDuration(duration)}` : '',
    percent: duration ? (shown / duration) * 100 : 0,
  }
}
