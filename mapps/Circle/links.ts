import { useInitialState } from 'kit/client'
import { isInHost } from 'kit/env'
import { moduleWindow } from 'kit/links'
import { navigateBack, navigateTo, pageDepth, redirectTo } from 'kit/pages'
import { writeQuery } from 'kit/pages/route'
import { requireUser } from 'kit/user'
import type { Post } from '#api/posts'
import { edition } from '#edition'
import { qv } from '#host'
import { getAppSignParams } from '#http'

type Query = Record<string, string | number>

const routeOf = (path: string, query: Query) => {
  const pairs = writeQuery(query)
  return pairs ? `${path}?${pairs}` : path
}

/** Opens a page of the community over the one that is shown. */
export const openPage = (path: string, query: Query = {}) => navigateTo(routeOf(path, query))

/** Opens it in a window of its own, where the phone has windows. */
export function openWindow(path: string, query: Query = {}) {
  if (isInHost()) qv.openWindow({ url: moduleWindow('Circle', path, query) })
  else openPage(path, query)
}

/** How a page is opened: over this one, or in a window of its own. */
export type Opener = (path: string, query?: Query) => unknown

/** What only somebody may open who is logged in. */
export async function openForReader(open: Opener, path: string, query?: Query) {
  if (await requireUser()) open(path, query)
}

/** Goes back; a window's first page closes it, and in a browser leads to where the community begins. */
export function leave() {
  if (pageDepth() > 1) navigateBack()
  else if (isInHost()) qv.closeWindow()
  else redirectTo('/')
}

/** Opens the page of a media account ("media") or of somebody in the community ("circle"). */
export const openHomepage = (id: string, type: 'media' | 'circle') =>
  qv.openWindow({
    url: moduleWindow('QV_Client', '/pages/media-account/media-mix-homepage', { id, type }),
  })

export const openPerson = (id: string) =>
  edition.peopleInNews
    ? openHomepage(id, 'circle')
    : openPage('/pages/personalCenter/personalCenter', { id })

export const openCircle = (id: string, open: Opener = openPage) =>
  open('/pages/circleHome/circleHome', { id })

export const openTopic = (topicId: string, open: Opener = openPage) =>
  open('/pages/topicHome/topicHome', { topicId })

const FILM = 2

/** Opens a post; one with a film opens the feed of films, always in a window of its own. */
export function openPost({ id, files }: Pick<Post, 'id' | 'files'>, open: Opener = openPage) {
  const hasFilm = files?.some(({ fileType }) => fileType === FILM)
  if (edition.hasVideoFeed && hasFilm) openWindow('/pages/video-page/video-page', { id })
  else open('/pages/postDetail/postDetail', { id, showBack: open === openWindow ? 1 : 0 })
}

/** Address of a page for whoever gets it: where the site publishes the community. */
export async function shareLink(path: string, query: Query) {
  const { siteId } = await getAppSignParams()
  const base = useInitialState('clientSign').subDomain.replace(/\/+$/, '') || location.origin
  const flags = { hideTopView: 1, showstatusbar: 0 }
  return `${base}/h5/circle/index.html#${routeOf(path, { ...query, siteId: `${siteId}`, ...flags })}`
}
