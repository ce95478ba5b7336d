import { escape } from '../../html.ts'
import { pageOf } from '../common.ts'

export const done = { status: 200, msg: 'success' }

/** What the inquiry won't do, though the call is a right one. */
export const sorry = (msg: string) => ({ status: 500, msg })

type Asked = Parameters<typeof pageOf>[1]

/** A page of a list; `size` counts what it holds. */
export function resultsOf<Row, Shown = Row>(rows: Row[], asked: Asked, show?: (row: Row) => Shown) {
  const { list, total, pages } = pageOf(rows, asked)
  return { ...done, results: show ? list.map(show) : list, size: list.length, total, pages }
}

/** The same in the words of the posts' service. */
export function listOf<Row, Shown = Row>(rows: Row[], asked: Asked, show?: (row: Row) => Shown) {
  const { results: list, ...answer } = resultsOf(rows, asked, show)
  return { ...answer, list }
}

/** Ids that came joined by commas. */
export const splitIds = (ids: unknown) =>
  String(ids ?? '')
    .split(',')
    .filter(Boolean)

/** Whether an id is among those; all are when none is named. */
export const isAmong = (ids: unknown, id: string) => {
  const named = splitIds(ids)
  return !named.length || named.includes(id)
}

/** Typed text as the markup of an official reply. */
export const asMarkup = (text?: string) => text && `<p>${escape(text)}</p>`

export const isPhone = (phone: unknown) => /^1[3-9]\d{9}$/.test(String(phone))
