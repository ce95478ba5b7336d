import { VelmorClient } from 'kit/signing'

// The moderators' service keeps addresses without their scheme: `/root/…` stands for that of the servers.

export function toAddress(stored: string) {
  const [scheme] = (VelmorClient.state.clientSign.subDomain || location.origin).split(':')
  return stored.replace(/^\/root\//, `${scheme}://`)
}

export const toStored = (address: string) => address.replace(/^https?:\/\//, '/root/')
