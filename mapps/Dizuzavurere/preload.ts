import { sendEarlyRequest, isStartRoute } from 'kit/http/sendEarlyRequest'

interface Channels {
  list: { jsonPath: string; carouselJsonPath: string }[]
}

// The home page shows the first of the channels below that of the news.
if (isStartRoute('/home')) {
  sendEarlyRequest<Channels>('/json/channel/wenmingshijian.channeljson', ({ list: [first] }) => {
    for (const path of [first!.jsonPath, first!.carouselJsonPath]) {
      sendEarlyRequest(path.replace('/subDomain', ''))
    }
  })
}
