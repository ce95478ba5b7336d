import { addPublicParams } from 'kit/api/addPublicParams'
import type { Fields, HttpError } from 'kit/http'
import { requestUtokenInfo } from '#api/wallet'
import { signingIn } from '#components/sign-in/signIn'
import { edition } from '#editions'
import { isExpired, reader } from '#reader'
import { cloud, showsOwn } from '#settings'
import { clearTokens, getToken, keepTokens, type TokenName } from '#tokens'
import { coupons, mallUser, statistics } from './figures'

type Tokens = Partial<Record<TokenName, string>>

interface Exchange {
  names: TokenName[]
  /** What the host signs. */
  fields: () => Fields
  read: (answer: { utoken?: string; lesseeCode?: string; token?: string }) => Tokens
}

const EXCHANGES: Record<'mall' | 'coins' | 'signIn', Exchange> = {
  mall: {
    names: ['utoken', 'lesseeCode'],
    fields: () => ({ appKey: edition.mallKey ?? cloud.value.cloudAppKey }),
    read: ({ utoken, lesseeCode }) => ({ utoken, lesseeCode }),
  },
  coins: {
    names: ['token'],
    fields: () => ({ application: 'cloud', appKey: edition.coinKey ?? cloud.value.cloudAppKey }),
    read: ({ token }) => ({ token }),
  },
  signIn: {
    names: ['signToken'],
    fields: () => ({ application: 'cloud', appKey: cloud.value.cloudAppKey }),
    read: ({ token }) => ({ signToken: token }),
  },
}

const hasWallet = edition.sections.includes('wallet')
const needed = [
  ...(hasWallet ? [EXCHANGES.mall, EXCHANGES.coins] : []),
  ...(edition.sections.includes('signIn') ? [EXCHANGES.signIn] : []),
]
/** Data on other platforms, with the exchange that gets its token. */
const guarded = [
  ...(hasWallet
    ? [
        { data: statistics, exchange: EXCHANGES.coins },
        { data: mallUser, exchange: EXCHANGES.mall },
        { data: coupons, exchange: EXCHANGES.mall },
      ]
    : []),
  ...(edition.sections.includes('signIn') ? [{ data: signingIn, exchange: EXCHANGES.signIn }] : []),
]

const isMissing = ({ names }: Exchange) => names.some((name) => !getToken(name))

/** Exchanges on their way, by whom they are for. */
const pending = new Map<Exchange, { owner: string; end: Promise<void> }>()

async function exchange({ fields, read }: Exchange, owner: string) {
  const asked = fields()
  if (!asked.appKey) return // the host will tell it, and the tab loads anew then
  const signed = await addPublicParams(asked).catch(() => undefined)
  const [answer] = signed ? await requestUtokenInfo(signed) : []
  if (answer) keepTokens(owner, read(answer))
}

/** Gets a token where there is none. Whoever needs it meanwhile shares it: a second one might end the first. */
async function fetchTokens(what: Exchange) {
  const owner = reader.value?.id
  if (!owner || !isMissing(what)) return
  let one = pending.get(what)
  if (one?.owner !== owner) {
    const end = exchange(what, owner).finally(
      () => pending.get(what) === one && pending.delete(what),
    )
    one = { owner, end }
    pending.set(what, one)
  }
  await one.end
}

/** Tells whether the servers of the coins can be asked. */
export async function needCoinToken() {
  await fetchTokens(EXCHANGES.coins)
  return !isMissing(EXCHANGES.coins)
}

/** Tokens that have expired are renewed this often, then not before the next reload. */
const ROUNDS = 3
const inUse = () => needed.flatMap(({ names }) => names.map(getToken)).join()

/**
 * Loads the user's data on other platforms, each of which needs a token. If a platform refuses its token, the data
 * on the others is shown all the same.
 *
 * @returns an error if another attempt may help
 */
export async function runTokenExchanges(): Promise<HttpError | undefined> {
  if (!showsOwn.value) return
  const owner = reader.value?.id
  /** Whoever reads next has a run of their own. */
  const isOver = () => reader.value?.id !== owner
  let errors: (HttpError | undefined)[] = []
  for (let round = 0; round < ROUNDS; round++) {
    await Promise.all(needed.map(fetchTokens))
    if (isOver()) return
    const used = inUse()
    errors = await Promise.all(
      guarded.map(async ({ data, exchange }) =>
        isMissing(exchange) ? { message: 'No token' } : data.load(),
      ),
    )
    if (isOver()) return
    if (!errors.some(isExpired)) break
    if (used === inUse()) clearTokens()
  }
  guarded.forEach(({ data }, index) => {
    if (errors[index]) data.hasFailed.value = true
  })
  return errors.find((error) => error && !error.isPermanent && !isExpired(error))
}
