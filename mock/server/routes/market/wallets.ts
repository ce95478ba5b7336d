/*
 * Serves wallets and coupons in two ways: JSON endpoints find the user by the `utoken` header,
 * while action pages receive the user id as an argument. Both get the purse from `purseOf`. On the
 * pages, an action changes the purse first, and the rows and buttons are then built from the
 * result.
 */
import { createActionPage, type ActionPageState } from '../../actionPage.ts'
import { paginate } from '../../data/common.ts'
import { addAmount, closeWallet, openWallet, purseOf, findWallet } from '../../data/purses.ts'
import { mallTokens } from '../../data/tokens.ts'
import { createWebPage } from '../../html.ts'
import { Rejection, type MockRequest, type Routes, type Handler } from '../../server.ts'

type Purse = ReturnType<typeof purseOf>

/** Passes the user's purse to the handler. The headers `utoken` and `lesseecode` must be valid. */
const withPurse =
  (handler: (purse: Purse, request: MockRequest) => unknown): Handler =>
  (request) => {
    const owner = mallTokens.findOwner(request.headers.utoken)
    // A request without an edition passes. Otherwise it must have the same edition object as the
    // token's owner, because the comparison is by reference.
    const isOwnEdition = owner && (!request.edition || request.edition === owner.edition)
    // Without an owner the first condition is already true, so `owner.edition` is never read from
    // a missing owner.
    if (!isOwnEdition || request.headers.lesseecode !== owner.edition.subdomain) {
      return { status: 406, msg: '登录已过期，请重新登录' }
    }
    return handler(purseOf(owner.edition, owner.userId), request)
  }

/** Status of coupons that haven't been used. */
const UNUSED = 0

function listCoupons({ coupons }: Purse, { json }: MockRequest) {
  // The comparison is strict: a missing status or the string '0' is rejected too.
  if (json.status !== UNUSED) return new Rejection('status 不是 0')
  const { list, total } = paginate(coupons, json)
  return { status: 200, total, list: list.map((name) => ({ name })) }
}

/** Amounts in yuan. */
const PRICE = 5
const TOP_UP = 100

/** Actions of the pages for the wallet and the coupons, by name. Each returns a message for the user. */
const ACTIONS: Record<string, (purse: Purse) => string> = {
  open: () => '',
  pay(purse) {
    // The `!` relies on `runAction`, which refuses this action if there is no wallet.
    const wallet = findWallet(purse)!
    // A balance of exactly 5 is enough to pay; 4.99 is refused.
    if (wallet.balance < PRICE) return '余额不足'
    wallet.balance = addAmount(wallet.balance, -PRICE)
    return `已付款 ${PRICE} 元`
  },
  topUp(purse) {
    const wallet = findWallet(purse)!
    wallet.balance = addAmount(wallet.balance, TOP_UP)
    return `已充值 ${TOP_UP} 元`
  },
  openWallet(purse) {
    // This calls the imported function, not itself, because a method's name isn't in scope inside
    // its body.
    openWallet(purse)
    return '钱包已开通'
  },
  closeWallet(purse) {
    closeWallet(purse)
    return '钱包已注销'
  },
  // `shift` removes the first coupon from the purse's own array, so the page lists one fewer
  // afterwards.
  useCoupon: ({ coupons }) => (coupons.length ? `已使用：${coupons.shift()}` : '没有可用的卡券'),
}

/** Runs an action and returns its message. Unknown actions do nothing. */
function runAction(purse: Purse, action: unknown) {
  // Actions that read the wallet with `!` must be listed here.
  const needsWallet = ['pay', 'topUp'].includes(String(action))
  if (needsWallet && !findWallet(purse)) return '请先开通钱包'
  // Inherited names such as `toString` count as unknown actions because only own properties are
  // accepted.
  return Object.hasOwn(ACTIONS, String(action)) ? ACTIONS[String(action)]!(purse) : ''
}

function runWalletAction({ edition, json }: MockRequest, userId: string): ActionPageState {
  const purse = purseOf(edition!, userId)
  const message = runAction(purse, json.action)
  // Looked up after the action, so that opening or closing the wallet shows in the same response.
  const wallet = findWallet(purse)
  if (!wallet) return { message, actions: { openWallet: '开通钱包' } }
  return {
    message,
    rows: [['余额', wallet.balance]],
    actions: { pay: `付款 ${PRICE} 元`, topUp: `充值 ${TOP_UP} 元`, closeWallet: '注销钱包' },
  }
}

function runCouponAction({ edition, json }: MockRequest, userId: string): ActionPageState {
  const purse = purseOf(edition!, userId)
  const message = runAction(purse, json.action)
  return {
    message,
    rows: purse.coupons.map((name) => [name, '未使用']),
    actions: purse.coupons.length ? { useCoupon: '使用一张' } : {},
  }
}

const PAGES = 'o2o/statics/cloud-application-o2o-user-h5/pages'

/** The market's wallets and coupons, and its page with the user's addresses. */
export default {
  'POST */baseapi/ulapi/getUserInfo': withPurse(({ accounts }) => ({
    status: 200,
    obj: { cardAccountBalanceList: accounts },
  })),
  'POST */shopapi/ulapi/coupon/myCoupon': withPurse(listCoupons),

  ...createActionPage(`${PAGES}/customization/:edition/wallet/home`, '钱包', runWalletAction),
  [`GET ${PAGES}/e-commerce/address/addressList/index`]: () =>
    createWebPage('收货地址', '云上县青石镇柳溪路 12 号 3 幢 201 室'),
  ...createActionPage(`${PAGES}/ucenter/myCoupon/myCouponTypes`, '我的卡券', runCouponAction),
} satisfies Routes
