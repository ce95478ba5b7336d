import { miniAppUrl } from 'kit/host/links'
import { qv } from '#host'

/** Opens a page of the community, which is a mini-app of its own. */
export const openCommunity = (route: string, query?: Record<string, string>) =>
  qv.openWindow({ url: miniAppUrl('Circle', route, query) })

export const openTopic = (topicId: string) =>
  openCommunity('/pages/topicHome/topicHome', { topicId })

export const openPost = (id: string) => openCommunity('/pages/postDetail/postDetail', { id })
