import type { Server } from 'node:http'
import { playedHere } from '../../settings.ts'
import { setCache } from './files.ts'
import { deskOf } from './producer.ts'
import { SECOND, UPCOMING } from './room.ts'
import { showcase } from './rooms.ts'
import { complaints, drop, misbehave, openSocket } from './socket.ts'

/** Some lives begin when their time has come, without a producer. */
function beginPunctually() {
  for (const { id, isPunctual, detail } of showcase()) {
    if (!isPunctual || detail.liveState !== UPCOMING || detail.startTime > Date.now()) continue
    deskOf(id).start()
  }
}

/** Opens the live rooms on a port, with what journeys and people at a desk do in them. */
export function openRooms(server: Server, port: number) {
  const clock = setInterval(beginPunctually, SECOND).unref()
  openSocket(server, {
    localize: (text) => playedHere(text, port),
    onEnter({ id, visits }, { userJoinReminder, userName, userId }) {
      const desk = deskOf(id)
      desk.setVisits(visits + 1)
      if (userJoinReminder && userName) desk.enter({ userName, userId })
    },
  })
  return {
    of: deskOf,
    /** Misbehaves like this from now on in every room; without a fault everything is mended. */
    trouble: misbehave,
    /** Puts a cache before the rooms' files: the same address brings the same until it's taken away. */
    cache: setCache,
    /** Cuts every connection. */
    drop: () => drop(),
    /** What pages sent that the rooms wouldn't take. */
    complaints,
    close: () => clearInterval(clock),
  }
}
