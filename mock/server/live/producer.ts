import { runChat } from './producer/chat.ts'
import { createControl } from './producer/control.ts'
import { breakThings } from './producer/faults.ts'
import { runLive } from './producer/live.ts'
import { runOffers } from './producer/offers.ts'
import { runReports } from './producer/reports.ts'
import { runVenues } from './producer/venues.ts'
import type { Room } from './room.ts'
import { findRoom } from './rooms.ts'
import { countGuests } from './socket.ts'

/** What a producer does in one room: it changes the room's files and tells whoever is in it. */
function createDesk(room: Room) {
  const control = createControl(room)
  const chat = runChat(control)
  return {
    room,
    send: control.send,
    /** How many are in the room. */
    guests: () => countGuests(room),
    ...runLive(control),
    ...runVenues(control),
    ...chat,
    ...runReports(control),
    ...runOffers(control),
    ...breakThings(control, chat.comment),
  }
}

export type Desk = ReturnType<typeof createDesk>

const desks = new Map<Room, Desk>()

/** The producer's desk of a live's room. */
export function deskOf(liveId: number | string) {
  const room = findRoom(liveId)
  if (!room) throw new Error(`No live ${liveId}`)
  if (!desks.has(room)) desks.set(room, createDesk(room))
  return desks.get(room)!
}
