import { counter, type Counter } from '../../counterPage.ts'
import { pageOf } from '../../data/common.ts'
import { add, closeWallet, openWallet, purseOf, walletOf } from '../../data/purses.ts'
import { mallTokens } from '../../data/tokens.ts'
import { webPage } from '../../html.ts'
import { Refusal, type Call, type Family, type Handler } from '../../server.ts'

type Purse = ReturnType<typeof purseOf>

/** Answers whoever the two headers stand for. */
const owned =
  (handler: (purse: Purse, call: Call) => unknown): Handler =>
  (call) => {
    const owner = mallTokens.ownerOf(call.headers.utoken)
    const isHere = owner && (!call.site || call.site === owner.site)
    if (!isHere || call.headers.lesseecode !== owner.site.host) {
      return { status: 406, msg: '登录已过期，请重新登录' }
    }
    return handler(purseOf(owner.site, owner.userId), call)
  }

const UNUSED = 0

function listCoupons({ coupons }: Purse, { json }: Call) {
  if (json.status !== UNUSED) return new Refusal('status 不是 0')
  const { list, total } = pageOf(coupons, json)
  return { status: 200, total, list: list.map((name) => ({ name })) }
}

const PRICE = 5
const CHARGE = 100

const steps: Record<string, (purse: Purse) => string> = {
  open: () => '',
  pay(purse) {
    const wallet = walletOf(purse)!
    if (wallet.balance < PRICE) return '余额不足'
    wallet.balance = add(wallet.balance, -PRICE)
    return `已付款 ${PRICE} 元`
  },
  charge(purse) {
    const wallet = walletOf(purse)!
    wallet.balance = add(wallet.balance, CHARGE)
    return `已充值 ${CHARGE} 元`
  },
  begin(purse) {
    openWallet(purse)
    return '钱包已开通'
  },
  end(purse) {
    closeWallet(purse)
    return '钱包已注销'
  },
  use: ({ coupons }) => (coupons.length ? `已使用：${coupons.shift()}` : '没有可用的卡券'),
}

/** Does what a button says, and nothing that needs a wallet without one. */
function step(purse: Purse, action: unknown) {
  const needsWallet = ['pay', 'charge'].includes(String(action))
  if (needsWallet && !walletOf(purse)) return '请先开通钱包'
  return Object.hasOwn(steps, String(action)) ? steps[String(action)]!(purse) : ''
}

function showWallet({ site, json }: Call, userId: string): Counter {
  const purse = purseOf(site!, userId)
  const said = step(purse, json.action)
  const wallet = walletOf(purse)
  if (!wallet) return { said, actions: { begin: '开通钱包' } }
  return {
    said,
    rows: [['余额', wallet.balance]],
    actions: { pay: `付款 ${PRICE} 元`, charge: `充值 ${CHARGE} 元`, end: '注销钱包' },
  }
}

function showCoupons({ site, json }: Call, userId: string): Counter {
  const purse = purseOf(site!, userId)
  const said = step(purse, json.action)
  return {
    said,
    rows: purse.coupons.map((name) => [name, '未使用']),
    actions: purse.coupons.length ? { use: '使用一张' } : {},
  }
}

const PAGES = 'o2o/statics/cloud-application-o2o-user-h5/pages'

/** What people have on the mall: a wallet and coupons. */
export default {
  'POST */baseapi/ulapi/getUserInfo': owned(({ accounts }) => ({
    status: 200,
    obj: { cardAccountBalanceList: accounts },
  })),
  'POST */shopapi/ulapi/coupon/myCoupon': owned(listCoupons),

  ...counter(`${PAGES}/customization/:edition/wallet/home`, '钱包', showWallet),
  [`GET ${PAGES}/e-commerce/address/addressList/index`]: () =>
    webPage('收货地址', '云上县青石镇柳溪路 12 号 3 幢 201 室'),
  ...counter(`${PAGES}/ucenter/myCoupon/myCouponTypes`, '我的卡券', showCoupons),
} satisfies Family
