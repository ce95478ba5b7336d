import { isVideoFile } from 'kit/community/types'
import {
  openPage,
  buildRoute,
  createWindowOpener,
  type PageOpener,
  type Query,
} from 'kit/frame/windows'
import { miniAppUrl } from 'kit/host/links'
import { useInitialState } from 'kit/signing'
import type { Post } from '#api/posts'
import { qv } from '#host'
import { getAppSignParams } from '#http'
import { variant } from '#variant'

export { openWithLogin, openPage, type PageOpener } from 'kit/frame/windows'

/** Opens a page of the community in a window of its own; in a browser in the same one. */
export const openWindow = createWindowOpener('Circle')

/** Opens the page of a media account ("media") or of somebody in the community ("circle"). */
export const openHomepage = (id: string, type: 'media' | 'circle') =>
  qv.openWindow({
    url: miniAppUrl('QV_Client', '/pages/media-account/media-mix-homepage', { id, type }),
  })

/** Opens somebody's page. Where nobody is named there is none: that page would be the reader's own. */
export function openPerson(id?: string) {
  if (!id) return
  if (variant.peopleInNews) openHomepage(id, 'circle')
  else openPage('/pages/personalCenter/personalCenter', { id })
}

export const openCircle = (id: string, open: PageOpener = openPage) =>
  open('/pages/circleHome/circleHome', { id })

export const openTopic = (topicId: string, open: PageOpener = openPage) =>
  open('/pages/topicHome/topicHome', { topicId })

/** Opens a post; one with a film opens the feed of films, always in a window of its own. */
export function openPost({ id, files }: Pick<Post, 'id' | 'files'>, open: PageOpener = openPage) {
  if (variant.hasVideoFeed && files?.some(isVideoFile)) {
    openWindow('/pages/video-page/video-page', { id })
  } else {
    open('/pages/postDetail/postDetail', { id, showBack: open === openWindow ? 1 : 0 })
  }
}

/** Address of a page for whoever gets it: where the site publishes the community. */
export async function shareLink(path: string, query: Query) {
  const { siteId } = await getAppSignParams()
  const base = useInitialState('clientSign').subDomain.replace(/\/+$/, '') || location.origin
  const flags = { hideTopView: 1, showstatusbar: 0 }
  return `${base}/h5/circle/index.html#${buildRoute(path, { ...query, siteId: `${siteId}`, ...flags })}`
}

/** Where whoever gets such an address finds a picture that the app brings along. */
export const pictureBeside = (link: string, path: string) =>
  link.replace(/\/index\.html#.*/, () => path)
