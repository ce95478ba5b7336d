/*
 * Supplies the images whose content is fixed, as complete SVG documents looked up by name. Most
 * entries go through `drawBanner`, which lays a coloured veil and two lines of text over a picture
 * from `drawImage`; the icons are written out by hand, and the default video cover is a plain
 * drawn picture. The entries are functions, so nothing is drawn until one of them is called.
 */
import { drawImage } from './drawImage.ts'
import { verticalGradient, svg } from './svg.ts'

/**
 * Besides being the default veil, this is the colour of the news logo and the lower end of the
 * icon gradient.
 */
const RED = '#e61616'

/**
 * Draws a title and a text over a wide image. `cover` is the kind and subject of the image, such as
 * `city/hall`.
 */
function drawBanner(title: string, text: string, cover: string, height: number, color = RED) {
  // `city/hall` gives the kind `city` and the subject `hall`. The cast only satisfies the
  // compiler, so `cover` must contain a slash.
  const [kind, subject] = cover.split('/') as [string, string]
  // The veil fades from left to right, which keeps white text readable while the right side of the
  // picture stays clear. At a height of 260 the title sits at y = 124.8 and the text 44 lower.
  // Both strings go into the markup unescaped, so they must not contain `<` or `&`. The kind must
  // be one that `drawImage` can draw, as `svg` cannot join a missing value.
  return svg`
    <svg xmlns="http://www.w3.org/2000/svg" width="750" height="${height}" viewBox="0 0 750 ${height}" font-family="sans-serif" fill="#fff">
      <svg width="750" height="${height}">${drawImage(kind, `${subject}-banner`, 750, height)!}</svg>
      <defs>
        <linearGradient id="veil">
          <stop stop-color="${color}" stop-opacity=".92"/>
          <stop offset=".45" stop-color="${color}" stop-opacity=".7"/>
          <stop offset="1" stop-color="${color}" stop-opacity="0"/>
        </linearGradient>
      </defs>
      <rect width="750" height="${height}" fill="url(#veil)"/>
      <text x="40" y="${height * 0.48}" font-size="46" font-weight="700" letter-spacing="4">${title}</text>
      <text x="42" y="${height * 0.48 + 44}" font-size="23" opacity=".9">${text}</text>
    </svg>
  `
}

/** Functions that draw the fixed images of the servers, such as banners, by file name without extension. */
export const staticImages: Record<string, () => string> = {
  vandemir_focus: () => drawBanner('聚焦', '看身边变化，听百姓声音', 'city/hall', 260),
  service_header: () => drawBanner('城市服务', '办事、缴费、出行，一站办好', 'city/river', 300),
  audio_header: () => drawBanner('听见', '把新闻听进生活里', 'city/metro', 400),

  slide_journey: () => drawBanner('春运回家路', '一张车票，一盏亮着的灯', 'city/metro', 340),
  slide_market: () => drawBanner('人间烟火', '拍下你家门口的菜场', 'food/greens', 340, '#2f7d4f'),
  slide_village: () =>
    drawBanner('云上村来信', '山里的年货下山了', 'landscape/terraces', 340, '#a8641f'),
  slide_greeting: () => drawBanner('新年好', '愿你所盼皆如愿', 'city/river', 340, '#1d5abe'),

  // The red fill on the root is inherited by the first path and by the name on the right; the
  // other shapes override it.
  sorel_news_icon: () => svg`
    <svg xmlns="http://www.w3.org/2000/svg" width="260" height="72" viewBox="0 0 260 72" fill="${RED}">
      <path d="M6 14q0 -8 8 -8h44q8 0 8 8v44q0 8 -8 8H14q-8 0 -8 -8Z"/>
      <path d="M6 46Q26 32 42 42T66 34V58q0 8 -8 8H14q-8 0 -8 -8Z" fill="#ff8a7a"/>
      <text x="36" y="47" font-family="sans-serif" font-size="34" font-weight="700" text-anchor="middle" fill="#fff">岑</text>
      <text x="82" y="50" font-family="sans-serif" font-size="40" font-weight="700" letter-spacing="3">岑南新闻</text>
    </svg>
  `,

  // The faint black circle lies 4 units lower than the button and shows beneath it as a shadow.
  add_question_icon: () => svg`
    <svg xmlns="http://www.w3.org/2000/svg" width="160" height="160" viewBox="0 0 160 160" font-family="sans-serif">
      <defs>${verticalGradient('ground', '#ff5a48', RED)}</defs>
      <circle cx="80" cy="84" r="70" fill="#000" opacity=".12"/>
      <circle cx="80" cy="80" r="70" fill="url(#ground)"/>
      <path d="M74 34h12v17h17v12H86v17H74V63H57V51h17Z" fill="#fff"/>
      <text x="80" y="116" font-size="27" font-weight="700" text-anchor="middle" fill="#fff">提问</text>
    </svg>
  `,

  video_cover_default: () => drawImage('landscape', 'lake-default', 640, 360)!,
}
