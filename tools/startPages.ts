/** The page with which most users open a mini-app. Benchmarks and some e2e tests start there. */
export interface StartPage {
  route: string
  /** Selector of the page's main content. */
  content: string
  /** Subdomain of an edition that has this page. By default `medran`. */
  site?: string
}

const startPages: Record<string, StartPage> = {
  BROADCAST: { route: '#/', content: '.channel' },
  Circle: { route: '#/', content: '.post-card' },
  Dizuzavurere: { route: '#/', content: '.article-card' },
  GLJF: { route: '#/', content: '.task-name' },
  Inquiry: { route: '#/', content: '.questions-item' },
  LIVE: { route: '#/?liveId=4043', content: '.live-picture' },
  QV_Client: { route: '#/pages/home/index', content: '.news-headline' },
  decoration_h5: { route: '#/?code=all', content: '.image-title', site: 'rownel' },
  zorSearch: { route: '#/?pageType=0', content: '.hot-news-item' },
  // In an ordinary browser this app only shows that it needs the host app (`.load-state`).
  zorUserCenter: { route: '#/', content: '.load-state, .common-content', site: 'lurmos' },
}

export function startPageOf(app: string) {
  const startPage = startPages[app]
  if (!startPage) throw new Error(`Add the start page of ${app} to tools/startPages.ts.`)
  return startPage
}
