import { mergeConfig } from 'vite'
import { splitByScreen, defineMiniAppConfig } from '../../kit/build/preset.ts'

/**
 * What the home page needs once its texts stand, together with what taps there show: one file, so that
 * all is here before the network may go, and nothing waits for what the forms share.
 */
const next = {
  name: 'next',
  test: /\/(AreaSheet|Carousel|ChannelPage|ShowFeed)\.vue/,
  priority: 2,
}

export default defineMiniAppConfig(
  import.meta.dirname,
  mergeConfig(splitByScreen(import.meta.dirname, 5), {
    build: { rolldownOptions: { output: { codeSplitting: { groups: [next] } } } },
  }),
)
