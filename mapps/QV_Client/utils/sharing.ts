import { isInHost } from 'kit/env'
import { share } from 'kit/share'
import type { ArticleDetail } from '#api/news'
import { useAppStore } from '#stores/app'

/** Passes on the page of a content, from the host by its address on the site's own web pages. */
export async function shareContent({ title, description, mCoverImg_s }: ArticleDetail) {
  const card = { title, desc: description ?? '', imgUrl: mCoverImg_s ?? '' }
  if (!isInHost()) return share({ ...card, link: location.href })
  const site = await useAppStore().getSiteInfo()
  share({ ...card, link: site?.domain && `${site.domain}/h5/QV_Client/index.html${location.hash}` })
}
