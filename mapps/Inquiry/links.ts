import { openInApp } from 'kit/app/appBanner'
import {
  openPage,
  buildRoute,
  createWindowOpener,
  type PageOpener,
  type Query,
} from 'kit/frame/windows'
import { isInHost } from 'kit/host/env'
import { useInitialState } from 'kit/signing'
import type { NewsRecord } from '#api/news'
import { qv } from '#host'

export { leavePage, openWithLogin, openPage, type PageOpener } from 'kit/frame/windows'

/** Opens a page of the inquiry in a window of its own; in a browser in the same one. */
export const openWindow = createWindowOpener('Inquiry')

export const openQuestion = (id: string, open: PageOpener = openPage) =>
  open('/pages/qaDetail/qaDetail', { id })

export const openAdvice = (id: string, open: PageOpener = openPage) =>
  open('/pages/adviceDetail/adviceDetail', { id })

/** Opens the topic under which advice is gathered. */
export const openCollect = (id: string, open: PageOpener = openPage) =>
  open('/pages/collectDetail/collectDetail', { id })

/** Opens a topic of the small community. */
export const openTopic = (topicId: string) => openPage('/pages/topicHome/topicHome', { topicId })

/** Opens an article in the phone's own page for it; a browser is invited there. */
export const openNews = (data: NewsRecord) =>
  isInHost() ? qv.openNewsDetail({ data }) : openInApp()

/** Opens a whole channel in the phone's own view; a browser is invited there. */
export const openChannel = (alias: string) => (isInHost() ? qv.openChannel({ alias }) : openInApp())

/** Address of something on the media centre's own server, by its path. */
export const addressOf = (path: string) =>
  `${useInitialState('clientSign').subDomain.replace(/\/+$/, '') || location.origin}${path}`

const siteId = () => (isInHost() ? useInitialState('siteId') : import.meta.env.VITE_BROWSER_SITE)

/** Address of a question's page for whoever gets it. */
export const questionLink = (id: string) =>
  addressOf('/h5/inquiry/index.html#') +
  buildRoute('/pages/qaDetail/qaDetail', { id, siteId: siteId(), hideTopView: 1, showstatusbar: 0 })

/** Address of a page of the small community, which is published elsewhere. */
export const communityLink = (path: string, query: Query) =>
  addressOf('/statics/qvmm-find-h5/index.html#') + buildRoute(path, { ...query, siteId: siteId() })
