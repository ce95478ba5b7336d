import { promisify, withHostTimeout, retryIfSilent } from 'kit/host'
import { isInHost } from 'kit/host/env'
import { tryParseJson } from 'kit/utils/json'
import { qv } from '#host'
import { clearReadHistory, getReadHistory, type ReadRecord } from '#utils/reader'

/** The host keeps texts, of which one may have been cut off: the others still count. */
function parseRecord(text: string): ReadRecord[] {
  const record = tryParseJson<ReadRecord>(text)
  return record?.data ? [record] : []
}

/** What the reader has read, the latest first. Rejects when the host doesn't tell. */
export async function readHistory() {
  if (!isInHost()) return getReadHistory()
  const { data } = await withHostTimeout(
    retryIfSilent(() =>
      promisify<{ data?: string[] }>((success) =>
        qv.execCustomMethod('getUserReadRecord', { success }),
      ),
    ),
  )
  return (data ?? []).flatMap(parseRecord)
}

export function forgetHistory() {
  if (isInHost()) qv.execCustomMethod('deleteUserReadRecord', {})
  else clearReadHistory()
}
