import {
  ENDED,
  OFFLINE,
  ON_AIR,
  PUBLISHED,
  SECOND,
  sumOf,
  viewer,
  type Config,
  type Detail,
  type Person,
  type Room,
} from '../room.ts'
import type { Control } from './control.ts'

/** The film's crew is ready some seconds before the live begins. */
const LEAD = 12 * SECOND

/** The live itself. */
export function runLive({ room, send, next }: Control) {
  const { detail, config } = room
  return {
    /** The live begins; its picture may come later, by so many seconds. */
    start(late = 0) {
      detail.liveState = ON_AIR
      room.streamsFrom = Date.now() + late * SECOND - (late ? 0 : LEAD)
      send('live', 6)
    },
    /** The live ends. With a title there is a recording of it at once. */
    end(replay = '') {
      detail.liveState = ENDED
      detail.endInfo = sumOf(room)
      if (replay) {
        const at = room.replays.length + 1
        room.replays.push({
          id: room.id * 10 + at,
          title: replay,
          roomId: room.id,
          coverImg: detail.coverImg,
          url: `https://stream.velmor.example/vod/replay${room.id}-${at}.m3u8`,
        })
      }
      send('live', 4, detail.endInfo)
    },
    pause() {
      config.livePictureState = 0
      send('live', 2)
    },
    resume() {
      config.livePictureState = 1
      send('live', 3)
    },
    /** Lets people in again; nobody is there to hear it. */
    publish: () => {
      detail.state = PUBLISHED
    },
    goOffline() {
      detail.state = OFFLINE
      send('live', 11)
    },
    /** Title, description or settings. */
    configure(change: Partial<Config> & Partial<Pick<Detail, 'title' | 'description'>>) {
      const { title = detail.title, description = detail.description, ...settings } = change
      Object.assign(detail, { title, description })
      Object.assign(config, settings)
      const { backgroundState } = config
      send('live', 0, { title, description, backgroundState, ...settings })
    },
    setBackgrounds(backgrounds: Room['backgrounds']) {
      room.backgrounds = backgrounds
      send('live', 15)
    },
    setVisits(visits: number) {
      room.visits = visits
      send('live', 1, { visitsNum: visits })
    },
    setPraises(praises: number) {
      room.praises = praises
      send('live', 8, { praiseNum: praises })
    },
    enter: (who: Partial<Person> = viewer(next())) => {
      send('live', 9, who)
    },
  }
}
