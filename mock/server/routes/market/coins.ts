import { editionOf, type Edition } from '../../../editions.ts'
import { counter, type Counter } from '../../counterPage.ts'
import { platformsOf } from '../../data/platforms.ts'
import { add, purseOf } from '../../data/purses.ts'
import { coinTokens } from '../../data/tokens.ts'
import { needs, readerOf } from '../../requestFields.ts'
import { Refusal, type Call, type Family, type Handler } from '../../server.ts'
import { signed } from '../../signature.ts'

type Purse = ReturnType<typeof purseOf>

/** The editions that moved to the platform's third version. */
const MOVED = ['lurmos', 'orbeln', 'pelsor', 'umbris']

/** Answers whoever the token stands for, if that is also who signed. */
const owned = (handler: (purse: Purse, call: Call) => unknown): Handler =>
  signed((call) => {
    const owner = coinTokens.ownerOf(call.headers.token)
    const isTheirs = owner?.userId === readerOf(call) && owner.site.siteId === call.json.siteId
    if (!isTheirs) return { status: '406', msg: 'token 已失效' }
    return handler(purseOf(owner.site, owner.userId), call)
  })

const tellStatistics = (version: 2 | 3) =>
  owned(({ todayCoin, cash: balance, inviterId }, { json }) => {
    const isMoved = MOVED.includes(editionOf(json.siteId)!.host)
    if (isMoved !== (version === 3)) return new Refusal('站点不在这个版本的平台上')
    return { status: '200', obj: { todayCoin, balance, inviterId } }
  })

/** The code that every invitation carries. */
const CODE = 'LG2027'
const INVITER = 8

const accept = owned((purse, { json, headers }) => {
  if (!headers.dn) return new Refusal('缺少设备号')
  if (purse.inviterId) return { status: '500', msg: '您已填写过邀请码' }
  if (json.inviteCode !== CODE) return { status: '500', msg: '邀请码不存在' }
  purse.inviterId = INVITER
  return { status: '200', msg: '邀请成功' }
})

const FOLDERS: Record<string, string> = { lurmos: 'lrm-coins-h5', orbeln: 'obz-coins-h5' }
const folderOf = ({ host }: Edition) => FOLDERS[host] ?? 'earn-coins-h5'

const REWARD = 10

function showCoins({ site, params, json }: Call, userId: string): Counter | Refusal {
  if (params.mall !== folderOf(site!).replace('-coins-h5', '')) return new Refusal('没有这个商城')
  if (json.appId !== platformsOf(site!).coinApp) return new Refusal('应用不存在')
  const purse = purseOf(site!, userId)
  let said = ''
  if (json.action === 'earn') {
    purse.todayCoin = add(purse.todayCoin, REWARD)
    said = `获得 ${REWARD} 金币`
  }
  if (json.action === 'cash') {
    said = purse.cash < 1 ? '不足 1 元' : '已提现 1 元'
    if (purse.cash >= 1) purse.cash = add(purse.cash, -1)
  }
  return {
    said,
    rows: [
      ['今日金币', purse.todayCoin],
      ['现金收益', purse.cash],
    ],
    actions: { earn: '完成一个任务', cash: '提现 1 元' },
  }
}

/** What people earn on the coin platform, and who invited them. */
export default {
  'POST */newCoinApi2/clapi/statistics/getStaticsInfo': tellStatistics(2),
  'POST */newCoinApi3/clapi/statistics/getStaticsInfo': tellStatistics(3),
  'POST */newCoinApi3/clapi/invite/invite': needs('inviteCode', accept),

  ...counter('*/statics/:mall-coins-h5/index.html', '金币商城', showCoins),
  ...counter('*/statics/:mall-coins-h5/', '金币商城', showCoins),
} satisfies Family
