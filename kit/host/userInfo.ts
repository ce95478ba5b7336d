import { promisify, callNative, retryIfSilent } from './callNative'
import { operations, type WithSuccess } from './operations'
import type { BridgeUserInfo, SystemInfo, TicketInfo } from './types'

export interface UserInfoOptions extends WithSuccess<BridgeUserInfo> {
  /** Whether the host shows its login screen to guests. By default, it does. */
  goLogin?: boolean
  useTicket?: boolean
  /** Path of the login page in the WeChat mini program that contains this page. */
  wxMiniProgramLoginUrl?: string
}

/**
 * Gets the logged-in user from the host. `success` receives `{}` for a guest. Also gets the system
 * information from the host, because the user's `userToken` must contain the device token.
 */
export function getUserInfo({ success, ...options }: UserInfoOptions, wx?: () => void) {
  callNative<BridgeUserInfo>({
    actionName: 'getUserInfo',
    parameters: { ...options, goLogin: options.goLogin ?? true },
    success: async (user) => {
      const systemInfo = await retryIfSilent(() =>
        promisify<SystemInfo>((resolve) => operations.getSystemInfo({ success: resolve })),
      )
      success?.(completeUser(user, systemInfo))
    },
    wx,
  })
}

function completeUser(user: BridgeUserInfo | undefined, systemInfo: SystemInfo): BridgeUserInfo {
  if (!user || Object.keys(user).length === 0) return {}
  const nestedInfo = user.userInfo?.userInfo
  const userTokenKey = user.userInfo?.userTokenKey || nestedInfo?.userTokenKey
  return {
    ...user,
    userTokenKey,
    userToken: [userTokenKey, user.id, systemInfo.device_token].join(','),
    userInfo: { ...user.userInfo, ...nestedInfo },
  }
}

type TicketOptions = Pick<UserInfoOptions, 'goLogin' | 'useTicket'> & WithSuccess<TicketInfo>

/** Gets the user's login ticket from the host, and the time when it expires. */
export function getTicketInfo({ goLogin = true, useTicket = true, success }: TicketOptions) {
  callNative<BridgeUserInfo>({
    actionName: 'getUserInfo',
    parameters: { goLogin, useTicket },
    success: (user) => {
      const { ticket, ticketExpMillis } = user?.info?.tokenInfo ?? {}
      success?.({ ticket, ticketExpMillis })
    },
  })
}
