import { isInHost } from 'kit/host/env'
import { stringifyQuery } from 'kit/pages/route'
import { useInitialState } from 'kit/signing'
import { toast } from 'kit/ui/toast'
import type { ProgrammeVod, RadioChannel } from '#api/radio'
import { qv } from '#host'

/**
 * Returns the URL of a page of this app on the site's server. In the host app, the current URL may be that
 * of a file in the phone's storage, which other windows and users can't open.
 */
export function toPublicUrl(route: string) {
  const baseUrl = useInitialState('clientSign').subDomain || location.origin
  return `${baseUrl.replace(/\/?$/, '/')}h5/broadcast/index.html#${route}`
}

/** Opens a page of this app in a new window. */
function openInNewWindow(
  page: 'programList' | 'programDetails',
  query: Record<string, string | number>,
) {
  const queryString = stringifyQuery({ ...query, hideTopView: 1, showstatusbar: 1 })
  qv.openWindow({ url: toPublicUrl(`/pages/broadcast/pages/${page}/index?${queryString}`) })
}

export const openCategory = (id: string | number) => openInNewWindow('programList', { id })

export const openProgramme = (programId: string | number) =>
  openInNewWindow('programDetails', { programId })

/**
 * Plays a channel in the host app's player. In browsers, opens the channel's web page, on iPhones only if
 * the channel uses `otherUrl`.
 */
export function playChannel(channel: RadioChannel) {
  const { id, url: streamUrl, shareUrl, linkType, otherUrl, siteId } = channel
  if (isInHost() && /android/i.test(navigator.userAgent)) {
    qv.execCustomMethod('openProgramDetail', { type: 2, isLiving: 1, channelId: id })
    return
  }
  const hasOtherUrl = linkType === 1
  const pageUrl = hasOtherUrl ? otherUrl : shareUrl
  if (!pageUrl) {
    toast('这个频道暂时无法打开')
    return
  }
  // `_qvOutLink` makes the host app open its player. The URL of the stream must be last and not encoded.
  const query = hasOtherUrl
    ? `?shareAppId=${siteId}`
    : `&_qvOutLink=qv&contentType=23&id=${id}&url=${streamUrl}`
  qv.openWindow({ url: `${pageUrl}${query}` })
}

/** Plays an episode in the host app's player. In a browser, opens the episode's web page. */
export function playEpisode(programId: string, { id: vodId, channelId, siteId }: ProgrammeVod) {
  if (isInHost()) {
    const { subDomain } = useInitialState('clientSign')
    const episode = { contentType: 27, id: programId, channelId, vodId }
    qv.openWindow({ url: `${subDomain}?${stringifyQuery({ _qvOutLink: 'qv', ...episode })}` })
    return
  }
  const pageUrl = `${import.meta.env.VITE_PUBLIC_WEB}/html/rft/broadcastDetail.html`
  const query = stringifyQuery({ programId, vodId, type: 2, siteId, channelId })
  location.href = `${pageUrl}?${query}`
}
