import { toast } from 'kit/ui/toast'
import { h5TokenManager } from '#h5Token'
import { qv } from '#host'

/** Address of a live's room, with the token that lets its reader manage it. */
export const roomAddress = (room: string, token: string) =>
  `${room}${room.includes('?') ? '&' : '?'}mbktToken=${encodeURIComponent(token)}` +
  '&hideTopView=1&showstatusbar=0'

/** Opens a live's room as its streamer. Who gets no token has been told why. */
export async function openRoom(room?: string | null) {
  if (!room) return toast('直播间暂时无法打开')
  await h5TokenManager.getH5Token().then(
    (token) => qv.openWindow({ url: roomAddress(room, token) }),
    () => {},
  )
}
