/**
 * Makes up news for the playground's list from nothing but an id, so the same id gives the same
 * row: 7 takes title 7 % 5 = 2, source 7 % 4 = 3 and an image, which multiples of 3 lack.
 */
const TITLES = [
  '老城区二十条背街小巷完成改造，居民晚饭后又多了一处散步的地方',
  '春耕开始，第一批水稻秧苗已经下田',
  '地铁三号线今天开始试运行',
  '图书馆周末延长开放到晚上十点，自习座位可以提前一天在手机上预约',
  '暴雨过后，三百名志愿者一夜清完了河堤上的淤泥',
]
const SOURCES = ['融媒中心', '晚报', '交通广播', '城关镇']

interface News {
  id: number
  title: string
  source: string
  image?: string
}

function createImage(id: number) {
  const hue = (id * 47) % 360
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 224 152"><path fill="hsl(${hue},38%,72%)" d="M0 0h224v152H0z"/><circle cx="${60 + ((id * 31) % 110)}" cy="46" r="18" fill="#fff" opacity=".7"/><path fill="hsl(${hue},34%,52%)" d="M0 152l70-70 44 40 34-28 76 58z"/></svg>`
  // Encoding is needed because the `#` in `#fff` would otherwise end the data and start a
  // fragment.
  return `data:image/svg+xml,${encodeURIComponent(svg)}`
}

/** Returns mock news. Their rows differ in height: some have an image, some a long title. */
export const createNews = (id: number): News => ({
  id,
  title: `${id} ${TITLES[id % TITLES.length]}`,
  source: SOURCES[id % SOURCES.length]!,
  image: id % 3 ? createImage(id) : undefined,
})

/**
 * `createRange(20, 3)` gives 20, 21, 22.
 */
export const createRange = (start: number, length: number) =>
  Array.from({ length }, (_, index) => start + index)

export const sleep = (duration: number) => new Promise((resolve) => setTimeout(resolve, duration))
