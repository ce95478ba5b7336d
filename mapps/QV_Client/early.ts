import { askEarly, mark, opensWith } from 'kit/http/preload'

interface Site {
  topNewsInfo: { defaultChannel: { defaultCode?: string } }
}

// Each start waits for what the site says of itself, and most of them for the news of its first channel.
askEarly<Site>(`/json/config/site.sitejson?_tamp=${mark}`, ({ topNewsInfo }) => {
  const channel = topNewsInfo.defaultChannel.defaultCode
  if (!channel || !(opensWith('/pages/home/index') || opensWith('/pages/index/index'))) return
  askEarly(`/json/channel/${channel}/list.json?_tamp=${mark}`)
  askEarly(`/json/carousel/${channel}.carouseljson?_tamp=${mark}`)
})
