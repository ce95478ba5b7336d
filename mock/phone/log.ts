/** A message between a page and the mock host. */
export interface LogEntry {
  /** A method call of a page, an event that the host sent, or a message that the host can't read. */
  kind: 'call' | 'event' | 'invalid'
  /** Folder of the mini-app, route and query. */
  page: string
  /** Name of the method or event, such as `getUserInfo`. */
  action: string
  parameters: object
  time: string
  response?: unknown
  /** The error message, why there is no response, or which mini program or partner app handled the call. */
  note?: string
  isError?: boolean
}

/** All entries, oldest first. */
export const logEntries: LogEntry[] = []

const listeners: ((entry: LogEntry) => void)[] = []

/** Calls `listener` for each new or changed entry. */
export function onLogChange(listener: (entry: LogEntry) => void) {
  listeners.push(listener)
}

export const notifyLogListeners = (entry: LogEntry) =>
  listeners.forEach((listener) => listener(entry))

/** Adds an entry and returns it. Call `notifyLogListeners` after changing it. */
export function addLogEntry(fields: Omit<LogEntry, 'time'>) {
  const entry: LogEntry = { ...fields, time: new Date().toTimeString().slice(0, 8) }
  logEntries.push(entry)
  notifyLogListeners(entry)
  return entry
}
