import { promisify, createBridge, withHostTimeout, retryIfSilent, type SystemInfo } from 'kit/host'

/** The phone, as this app speaks to it. */
export const qv = createBridge()

/** By what the servers know the phone. Rejects when the host keeps silent. */
export async function askDeviceToken() {
  const question = () => promisify<SystemInfo>((success) => qv.getSystemInfo({ success }))
  const { device_token = '' } = await withHostTimeout(retryIfSilent(question))
  return device_token
}
