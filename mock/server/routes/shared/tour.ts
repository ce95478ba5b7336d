/*
 * Serves short travel pages, each made of a title, a text and a picture. `PAGES` decides which
 * names exist under `tour/`, and one more page has a fixed route.
 */
import { picture } from '../../data/common.ts'
import { webPage } from '../../html.ts'
import type { Family } from '../../server.ts'

const PAGES: Record<string, [title: string, text: string, scene: string]> = {
  sights: ['景区', '山、湖和老城，按距离排好。', 'landscape/lake'],
  food: ['美食', '游客常去的馆子，本地人也去。', 'food/noodles'],
  inns: ['民宿', '住在村里，推窗见山。', 'landscape/village'],
  ways: ['交通', '高铁、班车和环湖公交的时刻。', 'city/metro'],
  map: ['旅游地图', '景点、厕所、停车场都在图上。', 'city/river'],
}

/** A neighbour's pages about travelling, to which the channels of that kind lead. */
export default {
  'GET www/tour/:page.html'({ params }) {
    const page = params.page!
    // A plain lookup would also find inherited names such as `constructor`, whose value can't be
    // destructured as a list.
    if (!Object.hasOwn(PAGES, page)) return
    const [title, text, scene] = PAGES[page]!
    return webPage(title, text, picture(scene, page, 750, 420))
  },
  'GET www/h5/lyxs/index.html': () =>
    webPage(
      '旅途先声',
      '一边走，一边听当地人说。',
      picture('landscape/terraces', 'voice', 750, 420),
    ),
} satisfies Family
