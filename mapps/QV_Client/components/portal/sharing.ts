import { share, setWeChatShareCard, useShareCard, type ShareCard } from 'kit/app/share'
import { isInHost } from 'kit/host/env'
import type { RftChannel } from '#api/radioAndTv'
import { buildPlayerShareLink } from '#utils/sharing'

/** Kind of content by which the host knows channels and their recordings. */
const PROGRAMME = 26

export function cardOf(id: string | number, title = '', imgUrl = ''): ShareCard {
  const desc = isInHost() ? '' : title
  return { title, desc, imgUrl, contentType: PROGRAMME, contentId: `${id}` }
}

export const channelCard = ({ id, channelName, mCoverImg_s }: RftChannel) =>
  cardOf(id, channelName, mCoverImg_s)

export async function shareChannel(channel: RftChannel) {
  const link = await buildPlayerShareLink({ channelId: `${channel.id}` })
  share({ ...channelCard(channel), link })
}

/** Sets what WeChat's own menu shares: the page, with what it shows in its address. */
export function useWeChatCard(
  card: () => ShareCard | undefined,
  query: () => Record<string, string | undefined>,
) {
  useShareCard(card, async (current, isShown) => {
    const link = await buildPlayerShareLink(query())
    if (isShown()) await setWeChatShareCard({ ...current, link }, isShown)
  })
}
