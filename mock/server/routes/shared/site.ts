import { channelIdOf } from '../../data/channels.ts'
import { createWebPage } from '../../html.ts'
import type { Routes } from '../../server.ts'

/** Alias of the channel that home pages show first. */
const DEFAULT_CHANNEL = 'toutiao'

/** Pages with legal texts and other information, by their path in the folder `html`. */
const PAGES: Record<string, [title: string, text: string]> = {
  agreement: ['用户条款', '注册和使用本客户端，即表示您同意遵守法律法规，文明发言。'],
  privacyStatement: ['隐私协议', '我们只收集提供服务所必需的信息，未经您同意不会提供给他人。'],
  download: ['下载客户端', '用手机浏览器打开这个页面，即可安装最新版本。'],
  minorsProtection: ['未成年人保护政策', '我们为未成年人提供单独的保护，监护人可随时联系我们。'],
  privacySummary: ['隐私摘要', '一分钟了解：收集什么，为什么收集，怎样删除。'],
  permissionDescription: ['权限说明', '相机用于上传图片，位置用于显示本地新闻，都可以随时关闭。'],
  personalInfoList: ['个人信息采集清单', '手机号、昵称、头像和您主动填写的资料。'],
  shareInformation: ['第三方共享信息清单', '地图服务获得您的位置，支付服务获得您的订单号。'],
  'safeCenter/safeCenter': ['安全中心', '在这里查看登录设备、修改密码或注销账号。'],
}

/** The site information of each edition, its legal texts and the settings of its host app. */
export default {
  'GET /json/config/site.sitejson': ({ edition }) => {
    const { siteId, name, region, subdomain, apiSign } = edition!
    return {
      id: siteId,
      name,
      description: `${name}，${region}人的新闻与生活服务平台。看本地新闻，办身边小事。`,
      logo: `https://static.velmor.example/pictures/logo/${subdomain}.svg`,
      domain: `https://${subdomain}.velmor.example`,
      downloadUrl: `https://${subdomain}.velmor.example/html/download.html?siteId=${siteId}`,
      expandInfo: { closeLiveH5Guide: 0, wxPlatformId: 'wx7c2e4b9d1a5f3068', openAppPageUrl: '' },
      apiSign,
      topNewsInfo: {
        defaultChannel: {
          defaultCode: DEFAULT_CHANNEL,
          defaultId: channelIdOf(edition!, DEFAULT_CHANNEL),
        },
      },
      // "0" hides the number of views.
      appStyle: { a4: subdomain === 'orbeln' ? '0' : '1' },
    }
  },

  ...Object.fromEntries(
    Object.entries(PAGES).map(([name, page]) => [
      `GET */html/${name}.html`,
      () => createWebPage(...page),
    ]),
  ),

  // Needs no signature, because `QV_Client` only signs requests that contain fields.
  'POST /configapi/api/config/appTpl/getClienttplData': ({ edition }) => ({
    status: '200',
    obj: { siteId: edition!.siteId, subjectColor: edition!.color, homeStyle: 1 },
  }),
} satisfies Routes
