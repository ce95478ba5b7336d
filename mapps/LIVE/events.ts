import { emitAppEvent, onAppEvent } from 'kit/utils/appEvents'
import type { ChatItem, LiveJobPost } from '#records'

/** What components ask of others, wherever those stand in the room. */
interface RoomEvents {
  /** The viewer sends a comment. */
  sendComment: { content: string; citeMsgId: string; replyList: Reply[] }
  voiceComment: void
  imageComment: void
  showMenu: void
  /** The viewer passes the live on. */
  share: void
  /** The viewer wants to read what the live is about. */
  showDetail: void
  showProductCart: void
  showJobDetail: LiveJobPost
  showVideoPreview: { path: string; cover?: string }
  showExpandCiteView: ChatItem
  /** A comment was held down. */
  longClickChatItem: ChatItem
  /** A red packet, coupon or activity in the chat was tapped. */
  chatItemClick: ChatItem
  /** A voice is heard, or recorded: the picture's sound waits meanwhile. */
  voicePlay: { play: boolean }
  /** Somebody outside the host wants what only its app can do. */
  openApp: { redirectUrl?: string } | void
  /** The room's channel is there. What was said about the live itself before is lost. */
  connected: { isAgain: boolean }
  updateRedpacket: { batchNo: string; status: number }
}

/** Somebody whom a comment answers. */
export interface Reply {
  replyUserId: string
  replyUserName: string
}

type Given<Event> = Event extends void ? [payload?: undefined] : [payload: Event]

export const tell = <Name extends keyof RoomEvents>(
  name: Name,
  ...[payload]: RoomEvents[Name] extends void
    ? []
    : void extends RoomEvents[Name]
      ? [payload?: Exclude<RoomEvents[Name], void>]
      : Given<RoomEvents[Name]>
) => emitAppEvent(name, payload)

/** Listens as long as the component lives. */
export const hear = <Name extends keyof RoomEvents>(
  name: Name,
  run: (payload: RoomEvents[Name]) => void,
) => onAppEvent(name, run)
