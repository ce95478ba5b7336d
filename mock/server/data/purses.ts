import { accounts } from '../../accounts.ts'
import { oncePerUser } from './oncePerEdition.ts'

/** Types of accounts in the mall. */
const WALLET = 6
const MEAL_ALLOWANCE = 2

const [lin, chen, wang] = accounts.map(({ id }) => id) as [string, string, string]

/** What a user owns in the mall (`accounts` and `coupons`) and on the coin platform (the other fields). */
interface Purse {
  /** If there are several wallets, only the last one is used. */
  accounts: { payType: number; balance: number }[]
  coupons: string[]
  todayCoin: number
  cash: number
  /** Id of the user who invited the owner of the purse, or 0. */
  inviterId: number
}

const createCoupons = (count: number) =>
  Array.from(
    { length: count },
    (_, index) => `${['面馆', '书店', '影城'][index % 3]} ${5 + index} 元券`,
  )

const INITIAL_PURSES: Record<string, Purse> = {
  [lin]: {
    accounts: [
      { payType: WALLET, balance: 3 },
      { payType: MEAL_ALLOWANCE, balance: 200 },
      { payType: WALLET, balance: 12.5 },
    ],
    coupons: createCoupons(3),
    todayCoin: 36,
    cash: 128.75,
    inviterId: 0,
  },
  [chen]: {
    accounts: [{ payType: WALLET, balance: 0.004 }],
    coupons: [],
    todayCoin: -3,
    cash: 12.5,
    inviterId: 3,
  },
  [wang]: {
    accounts: [{ payType: MEAL_ALLOWANCE, balance: 50 }],
    coupons: createCoupons(12),
    todayCoin: 0,
    cash: 0,
    inviterId: 0,
  },
}
const EMPTY_PURSE: Purse = { accounts: [], coupons: [], todayCoin: 0, cash: 0, inviterId: 0 }

export const purseOf = oncePerUser((_, userId) =>
  structuredClone(INITIAL_PURSES[userId] ?? EMPTY_PURSE),
)

export const findWallet = ({ accounts }: Purse) =>
  accounts.filter(({ payType }) => payType === WALLET).at(-1)

export function openWallet(purse: Purse) {
  if (!findWallet(purse)) purse.accounts.push({ payType: WALLET, balance: 0 })
}

export function closeWallet(purse: Purse) {
  purse.accounts = purse.accounts.filter(({ payType }) => payType !== WALLET)
}

/** Adds two amounts of money without floating-point errors. */
export const addAmount = (amount: number, change: number) => Number((amount + change).toFixed(3))
