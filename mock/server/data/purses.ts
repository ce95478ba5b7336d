import { accounts } from '../../accounts.ts'
import { perReader } from './memory.ts'

/** Kind of the account that is the wallet; the mall has others, such as one for meals. */
const WALLET = 6
const MEALS = 2

const [lin, chen, wang] = accounts.map(({ id }) => id) as [string, string, string]

interface Purse {
  /** What somebody has on the mall. Of several wallets the last one counts. */
  accounts: { payType: number; balance: number }[]
  coupons: string[]
  /** What somebody has on the coin platform. */
  todayCoin: number
  cash: number
  /** Who invited them; 0 for nobody. */
  inviterId: number
}

const coupons = (count: number) =>
  Array.from({ length: count }, (_, at) => `${['面馆', '书店', '影城'][at % 3]} ${5 + at} 元券`)

const START: Record<string, Purse> = {
  [lin]: {
    accounts: [
      { payType: WALLET, balance: 3 },
      { payType: MEALS, balance: 200 },
      { payType: WALLET, balance: 12.5 },
    ],
    coupons: coupons(3),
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
    accounts: [{ payType: MEALS, balance: 50 }],
    coupons: coupons(12),
    todayCoin: 0,
    cash: 0,
    inviterId: 0,
  },
}
const NOTHING: Purse = { accounts: [], coupons: [], todayCoin: 0, cash: 0, inviterId: 0 }

/** What somebody owns at an edition. */
export const purseOf = perReader((_, userId) => structuredClone(START[userId] ?? NOTHING))

export const walletOf = ({ accounts }: Purse) =>
  accounts.filter(({ payType }) => payType === WALLET).at(-1)

export function openWallet(purse: Purse) {
  if (!walletOf(purse)) purse.accounts.push({ payType: WALLET, balance: 0 })
}

export function closeWallet(purse: Purse) {
  purse.accounts = purse.accounts.filter(({ payType }) => payType !== WALLET)
}

/** Adds to an amount, or takes from it, without the dust that binary fractions leave. */
export const add = (amount: number, more: number) => Number((amount + more).toFixed(3))
