/** What went between a page and the host app. */
export interface Entry {
  /** What a page asked for, what the host app told it, or a message that is neither. */
  kind: 'call' | 'event' | 'nonsense'
  /** Where the page is: folder of the mini-app, route and query. */
  window: string
  /** The operation or the event, such as `getUserInfo`. */
  action: string
  parameters: object
  time: string
  answer?: unknown
  /** Why there is no answer, or what is wrong. */
  remark?: string
  isFault?: boolean
}

export const entries: Entry[] = []

const listeners: ((entry: Entry) => void)[] = []
/** Runs for every entry, and again when something is added to it. */
export function onLog(run: (entry: Entry) => void) {
  listeners.push(run)
}

export const tell = (entry: Entry) => listeners.forEach((run) => run(entry))

export function log(what: Omit<Entry, 'time'>) {
  const entry: Entry = { ...what, time: new Date().toTimeString().slice(0, 8) }
  entries.push(entry)
  tell(entry)
  return entry
}
