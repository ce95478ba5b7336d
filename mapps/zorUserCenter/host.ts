import { ask, createBridge, fromHost, insist, type SystemInfo } from 'kit/host'

/** The phone, as this app speaks to it. */
export const qv = createBridge()

/** By what the servers know the phone. Rejects when the host keeps silent. */
export async function askDeviceToken() {
  const question = () => ask<SystemInfo>((success) => qv.getSystemInfo({ success }))
  const { device_token = '' } = await fromHost(insist(question))
  return device_token
}
