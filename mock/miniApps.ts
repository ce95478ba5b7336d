interface MiniApp {
  name: string
  color: string
  /** Where it opens in a plain browser, and what it does there; absent when it needs the host app. */
  web?: { path: string; about: string }
}

/** The mini-apps as people know them, in the order in which they stand, by the name of their folder. */
export const miniApps: Record<string, MiniApp> = {
  QV_Client: {
    name: '新闻',
    color: '#d6453d',
    web: { path: '/h5/QV_Client/index.html', about: '首页、频道、文章和视频，可以登录和评论' },
  },
  LIVE: {
    name: '直播',
    color: '#e07b39',
    web: { path: '/desk/', about: '各种直播间，还有它们的导播台' },
  },
  Circle: {
    name: '社区',
    color: '#3f8f6b',
    web: { path: '/h5/circle/index.html', about: '圈子、话题和街坊们的帖子' },
  },
  Inquiry: {
    name: '问政',
    color: '#3b74b8',
    web: { path: '/h5/inquiry/index.html', about: '向部门提问，看官方答复' },
  },
  Dizuzavurere: {
    name: '文明实践',
    color: '#c8506a',
    web: { path: '/h5/Dizuzavurere/index.html', about: '志愿活动、队伍和身边的阵地' },
  },
  decoration_h5: {
    name: '专题',
    color: '#7c6bb0',
    web: { path: '/h5/decoration_h5/index.html#/?code=all', about: '运营人员拼出来的页面' },
  },
  zorUserCenter: { name: '我的', color: '#4a7a8c' },
  BROADCAST: {
    name: '广播',
    color: '#a3763c',
    web: { path: '/h5/broadcast/index.html', about: '电台和节目，在网页上收听' },
  },
  GLJF: { name: '积分', color: '#b8912f' },
  zorSearch: {
    name: '搜索',
    color: '#4b63a6',
    web: { path: '/h5/zorSearch/index.html', about: '热点新闻、服务和商品' },
  },
}
