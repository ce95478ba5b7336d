/*
 * Turns the entries of `PAGES` into web pages with a cover image, and adds one page with its own
 * path. A new entry in the table is enough to get a new address.
 */
import { imageUrl } from '../../data/common.ts'
import { createWebPage } from '../../html.ts'
import type { Routes } from '../../server.ts'

const PAGES: Record<string, [title: string, text: string, cover: string]> = {
  sights: ['景区', '山、湖和老城，按距离排好。', 'landscape/lake'],
  food: ['美食', '游客常去的馆子，本地人也去。', 'food/noodles'],
  inns: ['民宿', '住在村里，推窗见山。', 'landscape/village'],
  ways: ['交通', '高铁、班车和环湖公交的时刻。', 'city/metro'],
  map: ['旅游地图', '景点、厕所、停车场都在图上。', 'city/river'],
}

/** Travel pages outside the mini-apps, which the channels about travelling link to. */
export default {
  'GET www/tour/:page.html'({ params }) {
    const page = params.page!
    // Checks for own keys only, because `toString` and the like exist on every plain object and
    // would pass a simple truth test.
    if (!Object.hasOwn(PAGES, page)) return
    const [title, text, cover] = PAGES[page]!
    return createWebPage(title, text, imageUrl(cover, page, 750, 420))
  },
  'GET www/h5/lyxs/index.html': () =>
    createWebPage(
      '旅途先声',
      '一边走，一边听当地人说。',
      imageUrl('landscape/terraces', 'voice', 750, 420),
    ),
} satisfies Routes
