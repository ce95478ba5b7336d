import { isInHost } from 'kit/env'
import { toast } from 'kit/toast'
import type { ArticleDetail } from '#api/news'
import { qv } from '#host'
import { useAppStore } from '#stores/app'

/** Passes on the page of a content: by the host's share sheet, or as far as the browser lets pages do it. */
export async function shareContent({ title, description, mCoverImg_s }: ArticleDetail) {
  if (isInHost()) {
    const site = await useAppStore().getSiteInfo()
    if (!site) return
    const link = `${site.domain}/h5/QV_Client/index.html${location.hash}`
    qv.showShareMenu({ title, desc: description ?? '', link, imgUrl: mCoverImg_s ?? '' })
  } else if ('share' in navigator) {
    navigator.share({ title, url: location.href }).catch(() => {}) // who changes their mind is no fault
  } else {
    toast('请使用浏览器菜单中的“分享”')
  }
}
