import { getStaticsInfo, getUserInfo, myCoupon } from '#api/wallet'
import { ownData } from '#reader'

// What the reader has on two platforms. Each needs its token.
export const statistics = ownData(getStaticsInfo)
export const mallUser = ownData(getUserInfo)
export const coupons = ownData(myCoupon)
