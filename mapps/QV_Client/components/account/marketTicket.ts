import { isOutcomeUnknown } from 'kit/http'
import { getStorage, setStorage } from 'kit/utils/storage'
import { getTicketByToken, refreshToken, type MarketTokens } from '#api/weChatLogin'
import { MARKET_TOKENS, useUserStore } from '#stores/user'
import { getAppId, offersWeChatLogin } from '#utils/weChatProgram'

/** What a login by WeChat leaves behind for the marketing sites. */
export interface TokenInfo extends MarketTokens {
  /** By which they know the reader's WeChat account. */
  wxId: string
}

/** The page can't be opened before the reader has logged in. */
export const LOGIN_NEEDED = new Error('Nobody is logged in to the marketing platform')

/** As the browser reads it: servers may take another host out of an odd address. */
const read = (address: string) => new URL(address, location.href)

const isMarketingSite = ({ host }: URL) =>
  [import.meta.env.VITE_MARKETING_SITE, import.meta.env.VITE_ACTIVITY_SITE]
    .map((site) => read(site).host)
    .includes(host)

/** Adds to the query that the site reads: a route behind "#" has its own, an anchor has none. */
function withQuery(address: string, query: string) {
  const [page = '', anchor = ''] = address.split(/(?=#(?!\/))/)
  return page + (/\?[^#]*$/.test(page) ? '&' : '?') + query + anchor
}

/** When a token expires, in seconds; nothing when it can't be read. */
function expiryOf(token: string): number | undefined {
  try {
    const [, payload] = /^[^.]*\.([^.]+)\.[^.]*$/.exec(token)!
    return JSON.parse(atob(payload!.replace(/-/g, '+').replace(/_/g, '/'))).exp
  } catch {
    // What the parser says would quote the token.
    console.error('Failed to parse JWT:', 'Invalid JWT format')
  }
}

const TWO_HOURS = 7_200_000

const isFresh = (token: string) => Number(expiryOf(token)) * 1000 - Date.now() > TWO_HOURS

async function renew({ wxId, urefreshToken }: TokenInfo): Promise<TokenInfo> {
  const { userInfo } = useUserStore()
  const [answer, error] = await refreshToken({ headers: { urefreshToken } })
  if (useUserStore().userInfo?.id !== userInfo?.id) throw LOGIN_NEEDED
  if (isOutcomeUnknown(error)) throw new Error('No answer to the refresh token')
  if (!answer?.obj) throw LOGIN_NEEDED
  const { utoken, urefreshToken: next } = answer.obj
  const tokens = { wxId, urefreshToken: next, utoken }
  setStorage(MARKET_TOKENS, tokens)
  return tokens
}

/**
 * Where a page is to be opened: on the marketing sites with a ticket, which logs the reader in for
 * one visit. Fails with `LOGIN_NEEDED`, or when the ticket can't be had.
 */
export async function findOpening(target: string): Promise<string> {
  const page = read(target)
  if (!isMarketingSite(page)) return target
  if (!useUserStore().userInfo) throw LOGIN_NEEDED
  const stored = getStorage<TokenInfo>(MARKET_TOKENS)
  if (!stored && offersWeChatLogin()) throw LOGIN_NEEDED
  if (!stored) return target // no login here leads to a ticket

  const { utoken, wxId } = isFresh(stored.utoken) ? stored : await renew(stored)
  const url = withQuery(page.href, `wxId=${encodeURIComponent(wxId)}&appId=${getAppId()}`)
  const [answer] = await getTicketByToken({ token: utoken, type: 1, url })
  if (!answer?.obj) throw new Error('The ticket was refused')
  const { ticket } = answer.obj
  return `${import.meta.env.VITE_MARKET_API}/venueclientapi/uvapi/access/jump?ticket=${ticket}`
}
