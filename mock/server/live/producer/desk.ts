import type { Room } from '../room.ts'
import { findRoom } from '../rooms.ts'
import { countClients } from '../socket.ts'
import { createChatActions } from './chatActions.ts'
import { createFaultActions } from './faultActions.ts'
import { createOfferActions } from './offerActions.ts'
import { createReportActions } from './reportActions.ts'
import { createRoomControl } from './roomControl.ts'
import { createSceneActions } from './sceneActions.ts'
import { createStreamActions } from './streamActions.ts'

/**
 * Creates the actions with which a producer runs a room. Most of them change the room and send a message to
 * its pages. The buttons of `/desk/`, e2e tests and routes of the mock server call them.
 */
function createDesk(room: Room) {
  const control = createRoomControl(room)
  const chatActions = createChatActions(control)
  return {
    room,
    send: control.send,
    /** Returns the number of pages that are connected to the room. */
    countClients: () => countClients(room),
    ...createStreamActions(control),
    ...createSceneActions(control),
    ...chatActions,
    ...createReportActions(control),
    ...createOfferActions(control),
    ...createFaultActions(control, chatActions.addComment),
  }
}

export type ProducerDesk = ReturnType<typeof createDesk>

const desks = new Map<Room, ProducerDesk>()

/** Returns the producer's desk of a live stream's room. Throws if there is no such live stream. */
export function getDesk(liveId: number | string) {
  const room = findRoom(liveId)
  if (!room) throw new Error(`No live stream ${liveId}`)
  if (!desks.has(room)) desks.set(room, createDesk(room))
  return desks.get(room)!
}
