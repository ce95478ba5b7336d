import { appListByClassId } from '#api/services'
import type { ComponentRecord } from '#assembly'

const ask = ({ sourceId = '' }: ComponentRecord) => appListByClassId(sourceId)

const asked = new WeakMap<ComponentRecord, ReturnType<typeof ask>>()

/** Has the question set out before the grid's code is here. */
export function askAhead(record: ComponentRecord) {
  if (Number(record.contentExtractType) === 1) asked.set(record, ask(record))
}

/** The services of a grid's class. What was asked ahead counts once: another try asks anew. */
export function servicesOf(record: ComponentRecord) {
  const ahead = asked.get(record)
  asked.delete(record)
  return ahead ?? ask(record)
}
