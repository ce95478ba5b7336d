import { isFileMissing } from 'kit/api/missingFiles'
import { once } from 'kit/utils/once'
import { getChannelList } from '#api/search'

const channel = (alias: string) =>
  once(async () => {
    const [body, error] = await getChannelList(alias)
    if (error && !isFileMissing(error)) throw error
    return body?.list ?? []
  })

/** Loads the hot news (0) or the hot services (1). All callers share one request, until it fails. */
export const loadHotList = [channel('ss_xw'), channel('ss_fw')] as const
