/** A message between a page and the mock host. */
export interface LogEntry {
  /** A method call of a page, an event that the host sent, or a message that the host can't read. */
  kind: 'call' | 'event' | 'invalid'
  /** Folder, route and query of the page, such as `QV_Client#/pages/history-list/index`. */
  page: string
  /** Name of the method or event, such as `getUserInfo`. */
  action: string
  parameters: object
  time: string
  response?: unknown
  /** Remark about the message, such as an error, or the reason why the page got no response. */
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
