import { formatTime } from 'kit/utils/format'

export interface ProgrammeEntry {
  name?: string
  /** In milliseconds. */
  startTime: number
  endTime: number
}

/** Entries by the days on which they begin, in the order of time. */
export function toDays(entries: ProgrammeEntry[]) {
  const days = new Map<string, ProgrammeEntry[]>()
  for (const entry of [...entries].sort((one, other) => one.startTime - other.startTime)) {
    const day = formatTime(entry.startTime, 'YYYY-MM-DD')
    days.set(day, [...(days.get(day) ?? []), entry])
  }
  return Array.from(days.values(), (entries) => ({
    name: formatTime(entries[0]!.startTime, 'MM月DD日'),
    entries,
  }))
}

/** Whether an entry is being shown at a time. */
export const isOn = ({ startTime, endTime }: ProgrammeEntry, time: number) => {
  const seconds = Math.floor(time / 1000)
  return seconds > startTime / 1000 && seconds < endTime / 1000
}
