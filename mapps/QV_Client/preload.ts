import { sendEarlyRequest, startTimestamp, isStartRoute } from 'kit/http/sendEarlyRequest'

interface Site {
  topNewsInfo: { defaultChannel: { defaultCode?: string } }
}

// Each start waits for what the site says of itself, and most of them for the news of its first channel.
sendEarlyRequest<Site>(`/json/config/site.sitejson?_tamp=${startTimestamp}`, ({ topNewsInfo }) => {
  const channel = topNewsInfo.defaultChannel.defaultCode
  if (!channel || !(isStartRoute('/pages/home/index') || isStartRoute('/pages/index/index'))) return
  sendEarlyRequest(`/json/channel/${channel}/list.json?_tamp=${startTimestamp}`)
  sendEarlyRequest(`/json/carousel/${channel}.carouseljson?_tamp=${startTimestamp}`)
})
