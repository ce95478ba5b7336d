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
 * Returns the URL of a channel's web page, for which the host app opens its player instead. Channels without a page
 * can only be opened in the host app.
 */
function getChannelUrl({ id, url: streamUrl, shareUrl, linkType, otherUrl, siteId }: RadioChannel) {
  if (linkType === 1) return otherUrl && `${otherUrl}?shareAppId=${siteId}`
  // `_qvOutLink` makes the host app open its player. The URL of the stream must be last and not encoded.
  const query = `_qvOutLink=qv&contentType=23&id=${id}&url=${streamUrl}`
  if (shareUrl) return `${shareUrl}&${query}`
  return isInHost() ? `${useInitialState('clientSign').subDomain}?${query}` : undefined
}

/** Plays a channel in the host app's player. In browsers, opens the channel's web page. */
export function playChannel(channel: RadioChannel) {
  if (isInHost() && /android/i.test(navigator.userAgent)) {
    qv.execCustomMethod('openProgramDetail', { type: 2, isLiving: 1, channelId: channel.id })
    return
  }
  const url = getChannelUrl(channel)
  if (url) qv.openWindow({ url })
  else toast('这个频道暂时无法打开')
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
