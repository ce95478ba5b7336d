import {
  ENDED,
  endInfoOf,
  OFFLINE,
  ON_AIR,
  PUBLISHED,
  SECOND,
  viewerAt,
  type LiveConfig,
  type LiveDetail,
  type Room,
  type RoomUser,
} from '../room.ts'
import type { RoomControl } from './roomControl.ts'

/**
 * Milliseconds of video that are available as soon as a stream starts, because players need a few segments in
 * the playlist.
 */
const INITIAL_VIDEO = 12 * SECOND

/** Actions for the live stream as a whole. */
export function createStreamActions({ room, send, nextNumber }: RoomControl) {
  const { detail, config } = room
  return {
    /** Starts the live stream. Its video becomes available `videoDelay` seconds later. */
    startStream(videoDelay = 0) {
      detail.liveState = ON_AIR
      room.streamStartTime = Date.now() + videoDelay * SECOND - (videoDelay ? 0 : INITIAL_VIDEO)
      send('live', 6)
    },
    /** Ends the live stream. With a `replayTitle`, a recording is available at once. */
    endStream(replayTitle = '') {
      detail.liveState = ENDED
      detail.endInfo = endInfoOf(room)
      if (replayTitle) {
        const number = room.replays.length + 1
        room.replays.push({
          id: room.id * 10 + number,
          title: replayTitle,
          roomId: room.id,
          coverImg: detail.coverImg,
          url: `https://stream.velmor.example/vod/replay${room.id}-${number}.m3u8`,
        })
      }
      send('live', 4, detail.endInfo)
    },
    pauseVideo() {
      config.livePictureState = 0
      send('live', 2)
    },
    resumeVideo() {
      config.livePictureState = 1
      send('live', 3)
    },
    /**
     * Publishes the room. There is no message for this: pages disconnect when a room goes offline, so they
     * couldn't receive it.
     */
    publishRoom: () => {
      detail.state = PUBLISHED
    },
    takeRoomOffline() {
      detail.state = OFFLINE
      send('live', 11)
    },
    /** Changes the title, the description or other settings of the room. */
    updateSettings(
      changes: Partial<LiveConfig> & Partial<Pick<LiveDetail, 'title' | 'description'>>,
    ) {
      const { title = detail.title, description = detail.description, ...settings } = changes
      Object.assign(detail, { title, description })
      Object.assign(config, settings)
      const { backgroundState } = config
      send('live', 0, { title, description, backgroundState, ...settings })
    },
    setBackgrounds(backgrounds: Room['backgrounds']) {
      room.backgrounds = backgrounds
      send('live', 15)
    },
    setVisitCount(visitCount: number) {
      room.visitCount = visitCount
      send('live', 1, { visitsNum: visitCount })
    },
    setLikeCount(likeCount: number) {
      room.likeCount = likeCount
      send('live', 8, { praiseNum: likeCount })
    },
    /** Tells everybody in the room that a visitor has entered. By default, this is a sample viewer. */
    announceVisitor: (visitor: Partial<RoomUser> = viewerAt(nextNumber())) => {
      send('live', 9, visitor)
    },
  }
}
