import type { ApiResponse } from 'kit/api/responses'
import type { MemberInfo } from 'kit/host'
import { plainClient, tokenClient } from '#http'
import { ANOTHER_TRY } from '#parts'

/** Whom a mini program's ticket stands for. */
export interface TicketLogin {
  /** "500" refuses the ticket. */
  status?: string
  id?: string
  userInfo?: MemberInfo
  /** What the token servers ask for. */
  params?: string
  timeStamp?: number | string
}

const application = 'cloud-application-o2o-user-h5'

/** The shop of one variant, as those know it who log its readers in there. */
export const shopLogin = {
  ryredirect: `${import.meta.env.VITE_DECORATION_SHOP_PAGES_RVD}/statics/${application}/pages/couponCenter/couponDetail`,
  application,
  appkey: import.meta.env.VITE_DECORATION_TICKET_KEY,
}

/**
 * Returns the login for a ticket, or `undefined` if the server rejects it. While there is no network, sends the
 * request again and again: without it, the user would stay a guest.
 */
export async function loginExchange(
  ticket: string,
  openId: string,
): Promise<TicketLogin | undefined> {
  const [response, error] = await plainClient.post<{ msg?: TicketLogin }>(
    '/shopapi/api/ryPlatform/loginExchangeDH',
    { ticket, openId, ...shopLogin },
  )
  if (error?.isNetworkError) {
    await new Promise((resolve) => setTimeout(resolve, ANOTHER_TRY))
    return loginExchange(ticket, openId)
  }
  if (response?.msg?.status !== '500') return response?.msg
}

/** The reader's token, enciphered. */
export const getTokenInfo = (login: Pick<TicketLogin, 'params' | 'timeStamp'>) =>
  tokenClient.post<ApiResponse<string>>('/token/api/token/getTokenInfo', login)
