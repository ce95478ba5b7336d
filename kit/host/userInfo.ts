import { promisify, callNative, retryIfSilent } from './call'
import { operations, type Answered } from './operations'
import type { BridgeUserInfo, SystemInfo, TicketInfo } from './types'

export interface UserQuery extends Answered<BridgeUserInfo> {
  /** Whether the host shows its login when nobody is logged in; it does unless told otherwise. */
  goLogin?: boolean
  useTicket?: boolean
  /** Page of the embedding WeChat mini program that logs in. */
  wxMiniProgramLoginUrl?: string
}

/** Two questions make one answer: the user's token names the device, which the system knows. */
export function getUserInfo({ success, ...options }: UserQuery, wx?: () => void) {
  callNative<BridgeUserInfo>({
    actionName: 'getUserInfo',
    parameters: { ...options, goLogin: options.goLogin ?? true },
    success: async (user) => {
      const system = await retryIfSilent(() =>
        promisify<SystemInfo>((told) => operations.getSystemInfo({ success: told })),
      )
      success?.(completeUser(user, system))
    },
    wx,
  })
}

function completeUser(user: BridgeUserInfo | undefined, system: SystemInfo): BridgeUserInfo {
  if (!user || Object.keys(user).length === 0) return {}
  const nested = user.userInfo?.userInfo
  const userTokenKey = user.userInfo?.userTokenKey || nested?.userTokenKey
  return {
    ...user,
    userTokenKey,
    userToken: [userTokenKey, user.id, system.device_token].join(','),
    userInfo: { ...user.userInfo, ...nested },
  }
}

type TicketQuery = Pick<UserQuery, 'goLogin' | 'useTicket'> & Answered<TicketInfo>

export function getTicketInfo({ goLogin = true, useTicket = true, success }: TicketQuery) {
  callNative<BridgeUserInfo>({
    actionName: 'getUserInfo',
    parameters: { goLogin, useTicket },
    success: (user) => {
      const { ticket, ticketExpMillis } = user?.info?.tokenInfo ?? {}
      success?.({ ticket, ticketExpMillis })
    },
  })
}
