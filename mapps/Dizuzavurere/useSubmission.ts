import type { ListResponse } from 'kit/api/responses'
import type { ResultPair } from 'kit/http'
import { hasRecentRow as isInList } from 'kit/submission/deliver'
import * as kit from 'kit/submission/useSubmission'
import { fetchUser } from 'kit/user'
import { followIdentity } from '#identity'
import { reader } from '#reader'
import { readTime, type WrittenTime } from '#times'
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

/** Lists have one of two names for when something was made. */
interface Made {
  createTime?: WrittenTime
  createtime?: WrittenTime
}

/** As the kit's, by the times that the platform writes. */
export const isListed = <Row extends Made>(
  list: Promise<ResultPair<ListResponse<Row>>>,
  isIt: (row: Row) => boolean | Promise<boolean | undefined>,
  since: number,
) => isInList(list, isIt, since, ({ createTime, createtime }) => readTime(createTime ?? createtime))

/** The same for what is known by its title. */
export const isPublished = (
  list: Promise<ResultPair<ListResponse<Made & { title?: string }>>>,
  title: string,
  since: number,
) => isListed(list, (row) => row.title === title, since)
