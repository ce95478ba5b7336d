import { createBridge } from 'kit/host'
import { getSystemInfo } from 'kit/host/system'
import { navigateBack, navigateTo } from 'kit/pages'

/** The phone, as this app speaks to it. */
export const qv = createBridge()

/** The namespace under which pages reach the phone and move among each other. */
export const qma = {
  qv,
  /** The window's own sizes; `qv.getSystemInfo` asks the host for the phone's. */
  getSystemInfo: ({ success }: { success: (info: ReturnType<typeof getSystemInfo>) => void }) =>
    success(getSystemInfo()),
  navigateTo: ({ url }: { url: string }) => navigateTo(url),
  navigateBack: ({ delta = 1 } = {}) => navigateBack(delta),
}
