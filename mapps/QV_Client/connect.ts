import { connectRequests } from '#http'
import { useAppStore } from '#stores/app'
import { useGlobalStore } from '#stores/global'
import { useUserStore } from '#stores/user'

// Requests need the stores, and the stores send requests: this is where both meet.
connectRequests({
  getSiteInfo: () => useAppStore().getSiteInfo(),
  getSiteConfig: () => useAppStore().getSiteConfig(),
  getDeviceId: () => useGlobalStore().globalInfo.deviceId,
  getUserId: () => useUserStore().signedUserId,
  getTokenManager: async () => (await import('#h5Token')).h5TokenManager,
})
