import { computed } from 'vue'
import { getFileData, getJsonData } from '#http'
import { liveStore } from '#liveStore'
import { readPieces } from '#pieces'
import type { PiecewiseManifest } from '#records'
import type { ChatEntry } from './entries'

/** Whether viewers may read and write comments. */
export const areCommentsOn = computed(
  () => liveStore.globalConfig.permitComment === 1 && liveStore.liveConfigData.permitComment === 1,
)

const files = () => liveStore.liveDetail!.staticData

async function manifest() {
  const { LIVE_COMMENT_MANIFEST } = files()
  if (!LIVE_COMMENT_MANIFEST) return {}
  if (liveStore.commentJsonData) return liveStore.commentJsonData
  const [found] = await getJsonData<PiecewiseManifest>(LIVE_COMMENT_MANIFEST)
  return found
}

/** Reads the comments that viewers find published, the newest first. */
export const readComments = () =>
  readPieces<ChatEntry, { comments?: ChatEntry[] }>({
    manifest,
    itemsOf: ({ comments = [] }) => comments,
  })

export const readPins = () => getFileData<ChatEntry[]>(files().LIVE_TOP_COMMENT)
