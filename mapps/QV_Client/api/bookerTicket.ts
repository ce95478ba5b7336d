import { apiClient } from '#http'

const APPLICATION = 'cloud-application-o2o-user-h5'

interface TicketAnswer {
  status: string
  /** Has a status of its own: "500" refuses the ticket. */
  msg?: { status: string; userInfo?: { id?: string } }
}

/** Tells whom the ticket stands for that the town's market has put into a link. */
export const loginExchange = (ticket: string, openId: string) =>
  apiClient.post<TicketAnswer>('/shopapi/api/ryPlatform/loginExchangeDH', {
    ticket,
    openId,
    application: APPLICATION,
    appkey: import.meta.env.VITE_TICKET_KEY,
    ryredirect: `${import.meta.env.VITE_TICKET_PAGES}/statics/${APPLICATION}/pages/couponCenter/couponDetail`,
  })
