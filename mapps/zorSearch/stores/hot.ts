import { once } from 'kit/once'
import { getChannelList } from '#api/search'

/** Loads the hot news (0) or the hot services (1); each of them once. */
export const loadHotList = [
  once(() => getChannelList('ss_xw')),
  once(() => getChannelList('ss_fw')),
] as const
