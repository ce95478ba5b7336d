import { isInHost } from 'kit/host/env'
import { useInitialState } from 'kit/signing'
import { toast } from 'kit/ui/toast'
import type { ProgrammeVod, RadioChannel } from '#api/radio'
import { qv } from '#host'

const encode = encodeURIComponent

/**
 * Returns the public URL of a page of this app. The current URL can't be shared: the app may run from a folder in the
 * phone.
 */
export function toPublicUrl(route: string) {
  const base = useInitialState('clientSign').subDomain || location.origin
  return `${base.replace(/\/?$/, '/')}h5/broadcast/index.html#${route}`
}

/** Opens a page of this app in a new window, by its public URL. */
function openPublicPage(page: 'programList' | 'programDetails', query: string) {
  const url = toPublicUrl(`/pages/broadcast/pages/${page}/index?${query}`)
  qv.openWindow({ url: `${url}&hideTopView=1&showstatusbar=1` })
}

export const openCategory = (id: string | number) =>
  openPublicPage('programList', `id=${encode(id)}`)

export const openProgramme = (id: string | number) =>
  openPublicPage('programDetails', `programId=${encode(id)}`)

/** Plays a channel in the host app. In a browser, opens its web page. */
export function playChannel(channel: RadioChannel) {
  const { id, url, shareUrl, linkType, otherUrl, siteId } = channel
  if (isInHost() && /android/i.test(navigator.userAgent)) {
    return qv.execCustomMethod('openProgramDetail', { type: 2, isLiving: 1, channelId: id })
  }
  const page = linkType === 1 ? otherUrl : shareUrl
  if (!page) return toast('这个频道暂时无法打开')
  qv.openWindow({
    url:
      linkType === 1
        ? `${page}?shareAppId=${siteId}`
        : // `url` is last and not encoded: the host app takes all that follows as the stream's URL.
          `${page}&_qvOutLink=qv&contentType=23&id=${id}&url=${url}`,
  })
}

/** Plays an episode in the host app. In a browser, opens its web page. */
export function playEpisode(programId: string, { id, channelId, siteId }: ProgrammeVod) {
  const programme = encode(programId)
  if (isInHost()) {
    const { subDomain } = useInitialState('clientSign')
    const query = `contentType=27&id=${programme}&channelId=${encode(channelId)}&vodId=${encode(id)}`
    return qv.openWindow({ url: `${subDomain}?_qvOutLink=qv&${query}` })
  }
  const pages = `${import.meta.env.VITE_PUBLIC_WEB}/html/rft/broadcastDetail.html`
  const query = `programId=${programme}&vodId=${encode(id)}&type=2&siteId=${encode(siteId)}`
  location.href = `${pages}?${query}&channelId=${encode(channelId)}`
}
