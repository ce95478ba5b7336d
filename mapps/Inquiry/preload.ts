/*
 * On the index route, requests the first ten latest issues as soon as this module is loaded.
 */
import { sendEarlyRequest, isStartRoute } from 'kit/http/sendEarlyRequest'

if (isStartRoute('/pages/index/index')) {
  const all = 'businessType=1&industryList=&regionalList=&byMe=false&pageNum=1&pageSize=10&userId='
  const site = import.meta.env.VITE_BROWSER_SITE
  sendEarlyRequest(
    `/commonapi/home/latestIssue?${all}&siteId=${site}&currentTimeMillis=${Date.now()}`,
  )
}
