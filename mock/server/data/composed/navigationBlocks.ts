import type { Edition } from '../../../editions.ts'
import { settings } from '../../../settings.ts'
import { services } from '../services.ts'
import { createHeader, imagePath, SAMPLE_PAGE_URL, type Blocks } from './blocks.ts'
import { appCodeOf, EMPTY, findService, SERVICES } from './services.ts'

const createLink = (title: string, url: string, icon = 'pin') => ({
  title,
  url,
  contentType: 2,
  coverImg: imagePath(`icon/${icon}`, title.length, 120, 120),
})

/** Creates an entry for a service that has been renamed since an operator chose it. */
const createServiceEntry = (index: number) => {
  const { id, icon } = findService(services[index]!.id)!
  return {
    contentType: 1,
    title: '旧名称',
    source: { id, icon, title: `${services[index]!.title}（旧）` },
  }
}

/** An entry for a service that doesn't exist any more. */
const deletedService = {
  contentType: 1,
  source: { id: 'gone', name: '已下线的服务', icon: imagePath('icon/bell', 3, 120, 120) },
}

const MINI_PROGRAM_ID = 'wx5c1e9a7b3d8f2046'
const MINI_PROGRAM_URL = `openMini://?appid=${MINI_PROGRAM_ID}&path=`

/** Creates an entry for a service that is a page of a WeChat mini program. Its numbers are strings. */
const createMiniProgramEntry = (title: string, miniProgramId: string) => ({
  contentType: 1,
  source: {
    title,
    icon: imagePath('icon/cart', title.length, 120, 120),
    type: '4',
    miniProgramId,
    loginState: '1',
    miniProgramHomePage: 'pages/home/home.html',
    url: SAMPLE_PAGE_URL,
  },
})

/** Creates links of all kinds that operators enter, including invalid ones. */
const createLinks = (edition: Edition) => [
  createLink('网页', SAMPLE_PAGE_URL, 'link'),
  createLink('带参数的网页', `${SAMPLE_PAGE_URL}?a=1&b=2#/route`, 'link'),
  createLink('已带读者', `${SAMPLE_PAGE_URL}?userId=someone`, 'people'),
  createLink(
    '要登录的网页',
    `https://${edition.subdomain}.market.velmor.example/member?login=1`,
    'key',
  ),
  createLink('井号', '#'),
  createLink('没有链接', ''),
  createLink('客户端模块', 'innerModule:4', 'shield'),
  createLink('社区窗口', 'MediaConvergenceVelmor-Circle#/?hideTopView=1&showstatusbar=0', 'chat'),
  createLink(
    '小程序',
    `${MINI_PROGRAM_URL}${encodeURIComponent('pages/pay/index?id=7&from=a=b')}`,
    'coin',
  ),
  createLink('小程序坏路径', `${MINI_PROGRAM_URL}pages/a?rate=100%`, 'coin'),
  createLink('小程序缺编号', 'openMini://?path=pages/a', 'coin'),
  createLink('支付宝', 'alipays://platformapi/startapp?appId=2021000000000000', 'coin'),
  createLink('微应用', appCodeOf(services[1]!.title), 'gift'),
  createLink('没有的微应用', 'RedesignVelmorMicro-gone-000000000000000000', 'gift'),
  createLink('切换标签', 'switchTab:/pages/allServe/index', 'cart'),
  createLink('全角冒号', 'switchTab：/pages/active/index', 'cart'),
  createLink('小程序页面', '/pages/search/index', 'cart'),
  createLink('脚本', 'javascript:alert(1)', 'bell'),
  createMiniProgramEntry('本程序服务', settings.VITE_DECORATION_PROGRAM!),
  createMiniProgramEntry('其他程序服务', MINI_PROGRAM_ID),
]

/** Creates the sample blocks with grids of services and links. */
export const navigationBlocks = (edition: Edition) =>
  ({
    /** 17 services, of which the mini-app shows two pages with four entries each. The last entry is "more". */
    services: {
      type: 1,
      code: 101,
      contentExtractType: 1,
      sourceId: SERVICES,
      numOnRow: 4,
      ...createHeader('办事'),
      fontSize: 12,
    },
    twoRows: {
      type: 1,
      code: 101,
      contentExtractType: 2,
      displayRowNum: 2,
      autoSwitch: 1,
      dataList: [
        ...[0, 1, 2, 3, 4, 5].map(createServiceEntry),
        deletedService,
        createLink('帮助', SAMPLE_PAGE_URL, 'chat'),
      ],
    },
    links: {
      type: 1,
      code: 102,
      contentExtractType: 3,
      numOnRow: 5,
      dataList: createLinks(edition),
      showBg: 1,
      bgImg: imagePath('panel/group', 5, 750, 400),
      paddingTop: 10,
      paddingBot: 10,
    },
    pair: {
      type: 1,
      code: 103,
      dataList: [createLink('左', SAMPLE_PAGE_URL), createLink('右', SAMPLE_PAGE_URL)],
    },
    empty: { type: 1, code: 101, contentExtractType: 1, sourceId: EMPTY },
    /** `code` is a string here, so the mini-app uses the layout of code 102. */
    withCodeAsText: { type: 1, code: '101', contentExtractType: 1, sourceId: SERVICES },
  }) satisfies Blocks
