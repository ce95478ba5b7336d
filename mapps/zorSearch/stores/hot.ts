import { HostTimeoutError } from 'kit/host'
import { once } from 'kit/utils/once'
import { getChannelList } from '#api/search'

const channel = (alias: string) =>
  once(async () => {
    const [body, error] = await getChannelList(alias)
    if (error instanceof HostTimeoutError) throw error
    return body?.list ?? []
  })

/**
 * Loads the hot news (0) or the hot services (1), each of them once. A list that fails is empty;
 * only a silent host rejects, and can be asked again.
 */
export const loadHotList = [channel('ss_xw'), channel('ss_fw')] as const
