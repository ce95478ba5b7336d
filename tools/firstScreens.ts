export interface Place {
  route: string
  /** Selector of what a reader waits for there. */
  content: string
  /** An edition that has it, by its name at the media centre; `medran` when absent. */
  site?: string
}

const firstScreens: Record<string, Place> = {
  BROADCAST: { route: '#/', content: '.channel' },
  Circle: { route: '#/', content: '.post-card' },
  Dizuzavurere: { route: '#/', content: '.article-card' },
  GLJF: { route: '#/', content: '.task-name' },
  Inquiry: { route: '#/', content: '.questions-item' },
  LIVE: { route: '#/?liveId=4043', content: '.live-picture' },
  QV_Client: { route: '#/pages/home/index', content: '.news-headline' },
  decoration_h5: { route: '#/?code=all', content: '.image-title', site: 'rownel' },
  zorSearch: { route: '#/?pageType=0', content: '.hot-news-item' },
  // A browser only says that the tab needs the app.
  zorUserCenter: { route: '#/', content: '.load-state, .common-content', site: 'lurmos' },
}

/** What every mini-app is tried and measured by: the screen that most people open it with. */
export function firstScreenOf(app: string) {
  const place = firstScreens[app]
  if (!place) throw new Error(`Say in tools/firstScreens.ts what ${app} opens with.`)
  return place
}
