import { askEarly, opensWith } from 'kit/http/preload'

interface Channels {
  list: { jsonPath: string; carouselJsonPath: string }[]
}

// The home page shows the first of the channels below that of the news.
if (opensWith('/home')) {
  askEarly<Channels>('/json/channel/wenmingshijian.channeljson', ({ list: [first] }) => {
    for (const path of [first!.jsonPath, first!.carouselJsonPath]) {
      askEarly(path.replace('/subDomain', ''))
    }
  })
}
