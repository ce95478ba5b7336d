import type { ListResponse } from 'kit/api/responses'
import type { ResultPair } from 'kit/http'
import { checkList } from 'kit/submission/deliver'
import * as kit from 'kit/submission/useSubmission'
import { fetchUser } from 'kit/user'
import { followIdentity } from '#identity'
import { reader } from '#reader'
import { readViewer, type Viewer } from '#useViewer'

export type Submission<Told = unknown> = kit.Submission<Told, Viewer>

async function identify() {
  const viewer = await readViewer()
  if (!viewer) throw new Error('Nobody tells who reads')
  return viewer
}

/** Sends something in the name of the viewer, who is asked for anew: their rights may have changed. */
export function useSubmission(pause?: number) {
  followIdentity()
  return kit.useSubmission({ leaveDelay: pause, getSender: identify })
}

async function identifyReader() {
  await fetchUser()
  return reader.value
}

/** The same for what anybody may send: what they are on the platform doesn't matter, and may stay unknown. */
export const useReaderSubmission = (pause?: number) =>
  kit.useSubmission({ leaveDelay: pause, getSender: identifyReader })

/** Returns a `listCheck` for records that have a title. */
export const checkTitles = (
  fetchList: () => Promise<ResultPair<ListResponse<{ id?: unknown; title?: string }>>>,
  sentTitle: string,
) => checkList(fetchList, ({ title }) => title === sentTitle)
