import type { Server } from 'node:http'
import { toLocalUrls } from '../../settings.ts'
import { getDesk } from './producer/desk.ts'
import { SECOND, UPCOMING } from './room.ts'
import { setFileCache } from './roomFiles.ts'
import { getSampleRooms } from './rooms.ts'
import { disconnectClients, rejectedMessages, setSocketFault, startSocketServer } from './socket.ts'

/** Starts the live streams with `hasAutoStart` whose start time has come. */
function startDueStreams() {
  for (const { id, hasAutoStart, detail } of getSampleRooms()) {
    if (!hasAutoStart || detail.liveState !== UPCOMING || detail.startTime > Date.now()) continue
    getDesk(id).startStream()
  }
}

/** Runs the live rooms on an HTTP server. Returns what tests need to control them. */
export function startLiveRooms(server: Server, port: number) {
  const startTimer = setInterval(startDueStreams, SECOND).unref()
  startSocketServer(server, {
    toLocalUrls: (text) => toLocalUrls(text, port),
    onJoin({ id, visitCount }, { userJoinReminder, userName, userId }) {
      const desk = getDesk(id)
      desk.setVisitCount(visitCount + 1)
      if (userJoinReminder && userName) desk.announceVisitor({ userName, userId })
    },
  })
  return {
    getDesk,
    setSocketFault,
    setFileCache,
    /** Cuts the connections of all rooms. */
    disconnectClients: () => disconnectClients(),
    rejectedMessages,
    close: () => clearInterval(startTimer),
  }
}
