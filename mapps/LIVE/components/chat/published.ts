import { computed } from 'vue'
import { getFileList } from '#http'
import { liveStore } from '#liveStore'
import { readManifest, readPieces } from '#pieces'
import { toEntry, type ChatEntry } from './entries'

/** Whether viewers may read and write comments. */
export const areCommentsOn = computed(
  () => liveStore.globalConfig.permitComment === 1 && liveStore.liveConfigData.permitComment === 1,
)

const files = () => liveStore.liveDetail!.staticData

const manifest = async () =>
  liveStore.commentJsonData ?? readManifest(files().LIVE_COMMENT_MANIFEST)

/** Reads the comments that viewers find published, the newest first. */
export const readComments = () =>
  readPieces<ChatEntry, { comments?: ChatEntry[] }>({
    manifest,
    itemsOf: ({ comments = [] }) => comments.map(toEntry),
  })

export const readPins = () => getFileList<ChatEntry>(files().LIVE_TOP_COMMENT)
