import { isFileMissing } from 'kit/api/missingFiles'
import { apiClient } from '#http'

/** A channel of news, or a group of channels. */
export interface Channel {
  id: string
  /** Its code in the paths of published lists. */
  alias: string
  name: string
  /** Banner or icon. */
  thumb?: string
  /** What an entry of a menu opens. */
  linkUrl?: string
  /** "mp" for a channel that shows media accounts. */
  sourceType?: string
  /** How its videos are laid out: 2 for one a row, 3 for two. */
  channelType?: number
  /** 1 when its children are tabs. */
  isshow?: number
  /** 1 when those tabs don't scroll. */
  isFixed?: number
  /** Its children are preceded by one that lists everything. */
  isSubShowAll?: number
  /** Its children are shown, in the way that `subChannelShowStyle` tells. */
  isShowSub?: number
  subChannelShowStyle?: number
  list: Channel[]
}

export const getChannelInfo = ({ code }: { code: string }) =>
  apiClient.get<Channel>(`/json/channel/${encodeURIComponent(code)}.channeljson`)

/** Returns a channel, `null` if none is published with this code, or `undefined` if the request fails. */
export async function findChannel(code: string) {
  const [channel, error] = await getChannelInfo({ code })
  if (error) return isFileMissing(error) ? null : undefined
  return channel
}
