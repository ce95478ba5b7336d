import { withHostTimeout } from 'kit/host'
import { VelmorClient } from 'kit/signing'
import { useAppStore } from '#stores/app'

function read(address = '', base?: string) {
  try {
    return new URL(address, base)
  } catch {
    return
  }
}

/**
 * The full address of a file that is published on one of the servers, of which the first is meant where
 * the address names none. Servers decode what is encoded, which could lead out of the folder.
 */
export function publishedOn(servers: (string | undefined)[], address: string) {
  const file = read(address, servers[0])
  if (!file || !/^\/json\/[\w./-]+$/.test(file.pathname)) return
  const isOwn = servers.some((server) => read(server)?.origin === file.origin)
  return isOwn ? file.origin + file.pathname : undefined
}

/**
 * The file that a link names, if the site itself publishes it: what any other server has would stand
 * under the newspaper's name.
 */
export async function findOwnFile(address: string) {
  if (!address) return
  const { getSiteInfo, getSiteConfig } = useAppStore()
  const { clientSign } = await withHostTimeout(VelmorClient.useState({ awaitUser: false }))
  const home = clientSign.subDomain || location.origin
  const file = publishedOn([home], address)
  if (file) return file
  const site = await getSiteInfo()
  return publishedOn([home, site?.domain, getSiteConfig()?.SUB_DOMAIN], address)
}
