interface MiniApp {
  name: string
  color: string
  /**
   * Where ordinary browsers open the mini-app: its own page, or for `LIVE` the list of live rooms. Missing if
   * the mini-app needs the host app.
   */
  web?: { path: string; description: string }
}

/** The mini-apps in the order of the mock phone's home screen, by folder name. */
export const miniApps: Record<string, MiniApp> = {
  QV_Client: {
    name: '新闻',
    color: '#d6453d',
    web: {
      path: '/h5/QV_Client/index.html',
      description: '首页、频道、文章和视频，可以登录和评论',
    },
  },
  LIVE: {
    name: '直播',
    color: '#e07b39',
    web: { path: '/desk/', description: '各种直播间，还有它们的导播台' },
  },
  Circle: {
    name: '社区',
    color: '#3f8f6b',
    web: { path: '/h5/circle/index.html', description: '圈子、话题和街坊们的帖子' },
  },
  Inquiry: {
    name: '问政',
    color: '#3b74b8',
    web: { path: '/h5/inquiry/index.html', description: '向部门提问，看官方答复' },
  },
  Dizuzavurere: {
    name: '文明实践',
    color: '#c8506a',
    web: { path: '/h5/Dizuzavurere/index.html', description: '志愿活动、队伍和身边的阵地' },
  },
  decoration_h5: {
    name: '专题',
    color: '#7c6bb0',
    web: { path: '/h5/decoration_h5/index.html#/?code=all', description: '运营人员拼出来的页面' },
  },
  zorUserCenter: { name: '我的', color: '#4a7a8c' },
  BROADCAST: {
    name: '广播',
    color: '#a3763c',
    web: { path: '/h5/broadcast/index.html', description: '电台和节目，在网页上收听' },
  },
  GLJF: { name: '积分', color: '#b8912f' },
  zorSearch: {
    name: '搜索',
    color: '#4b63a6',
    web: { path: '/h5/zorSearch/index.html', description: '热点新闻、服务和商品' },
  },
}
