import type { Edition } from '../../../editions.ts'
import { services } from '../services.ts'
import { composed, headed, special, type Blocks } from './blocks.ts'
import { codeOf, findService, SERVICES } from './services.ts'

const link = (title: string, url: string, sign = 'pin') => ({
  title,
  url,
  contentType: 2,
  coverImg: composed(`icon/${sign}`, title.length, 120, 120),
})

/** A service as it was when an operator chose it; by now it may be called something else. */
const service = (at: number) => {
  const { id, icon } = findService(services[at]!.id)!
  return {
    contentType: 1,
    title: '旧名称',
    source: { id, icon, title: `${services[at]!.title}（旧）` },
  }
}

/** A service that was taken off since. */
const gone = {
  contentType: 1,
  source: { id: 'gone', name: '已下线的服务', icon: composed('icon/bell', 3, 120, 120) },
}

const program = 'openMini://?appid=wx5c1e9a7b3d8f2046&path='

/** Links of every kind that operators write. */
const links = (site: Edition) => [
  link('网页', special, 'link'),
  link('带参数的网页', `${special}?a=1&b=2#/route`, 'link'),
  link('已带读者', `${special}?userId=someone`, 'people'),
  link('要登录的网页', `https://${site.host}.market.velmor.example/member?login=1`, 'key'),
  link('井号', '#'),
  link('没有链接', ''),
  link('客户端模块', 'innerModule:4', 'shield'),
  link('社区窗口', 'MediaConvergenceVelmor-Circle#/?hideTopView=1&showstatusbar=0', 'chat'),
  link('小程序', `${program}${encodeURIComponent('pages/pay/index?id=7&from=a=b')}`, 'coin'),
  link('小程序坏路径', `${program}pages/a?rate=100%`, 'coin'),
  link('小程序缺编号', 'openMini://?path=pages/a', 'coin'),
  link('支付宝', 'alipays://platformapi/startapp?appId=2021000000000000', 'coin'),
  link('微应用', codeOf(services[1]!.title), 'gift'),
  link('没有的微应用', 'RedesignVelmorMicro-gone-000000000000000000', 'gift'),
  link('切换标签', 'switchTab:/pages/allServe/index', 'cart'),
  link('全角冒号', 'switchTab：/pages/active/index', 'cart'),
  link('小程序页面', '/pages/search/index', 'cart'),
  link('脚本', 'javascript:alert(1)', 'bell'),
]

/** Grids of services and links. */
export const navigationBlocks = (site: Edition) =>
  ({
    /** One row of four, 17 services: two pages, the last of them "more". */
    services: {
      type: 1,
      code: 101,
      contentExtractType: 1,
      sourceId: SERVICES,
      numOnRow: 4,
      ...headed('办事'),
      fontSize: 12,
    },
    twoRows: {
      type: 1,
      code: 101,
      contentExtractType: 2,
      displayRowNum: 2,
      autoSwitch: 1,
      dataList: [...[0, 1, 2, 3, 4, 5].map(service), gone, link('帮助', special, 'chat')],
    },
    links: {
      type: 1,
      code: 102,
      contentExtractType: 3,
      numOnRow: 5,
      dataList: links(site),
      showBg: 1,
      bgImg: composed('panel/group', 5, 750, 400),
      paddingTop: 10,
      paddingBot: 10,
    },
    pair: { type: 1, code: 103, dataList: [link('左', special), link('右', special)] },
    closed: { type: 1, code: 101, contentExtractType: 1, sourceId: 4103 },
    /** As a text the code follows the rules of the others. */
    asText: { type: 1, code: '101', contentExtractType: 1, sourceId: SERVICES },
  }) satisfies Blocks
