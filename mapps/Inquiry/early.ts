/*
 * Asks for the first ten latest issues ahead when the app opens on its index page.
 */
import { askEarly, opensWith } from 'kit/http/preload'

if (opensWith('/pages/index/index')) {
  const all = 'businessType=1&industryList=&regionalList=&byMe=false&pageNum=1&pageSize=10&userId='
  const site = import.meta.env.VITE_BROWSER_SITE
  askEarly(`/commonapi/home/latestIssue?${all}&siteId=${site}&currentTimeMillis=${Date.now()}`)
}
