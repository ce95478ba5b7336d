/** Size of a packet with its tail, in pixels. */
export const WIDTH = 44
export const HEIGHT = 121

/** Pixels per millisecond, down and, once caught, up. */
const SPEED = 0.3
const RISE = 100
/** A screen that stood still for long goes on where it was. */
const LONGEST_STEP = 50

interface FallingPacket {
  x: number
  y: number
  /** Where it was caught; from there it rises. */
  caughtAt?: number
}

/** Where packets fall, and what a finger catches of them. */
export class PacketField {
  packets: FallingPacket[] = []
  private width = 0
  private height = 0
  private columns: number[] = []

  resize(width: number, height: number) {
    if (width !== this.width) this.columns = []
    this.width = width
    this.height = height
  }

  /** Lets another one fall. No column comes again before all others. */
  drop() {
    if (!this.columns.length) this.columns = this.mixColumns()
    this.packets.push({ x: this.columns.shift() ?? 10, y: -HEIGHT })
  }

  move(time: number) {
    const step = Math.min(time, LONGEST_STEP) * SPEED
    for (const packet of this.packets) packet.y += packet.caughtAt === undefined ? step : -step
    this.packets = this.packets.filter(({ y, caughtAt }) =>
      caughtAt === undefined ? y < this.height - HEIGHT : caughtAt - y <= RISE,
    )
  }

  /** Catches one packet at most, and tells whether it did. */
  tap(x: number, y: number) {
    const hit = this.packets.find(
      (packet) =>
        packet.caughtAt === undefined &&
        packet.x <= x &&
        x <= packet.x + WIDTH &&
        packet.y <= y &&
        y <= packet.y + HEIGHT,
    )
    if (hit) hit.caughtAt = hit.y
    return !!hit
  }

  private mixColumns() {
    const count = Math.max(Math.floor((this.width - 20) / 60), 1)
    const places = Array.from({ length: count }, (_, at) => ({
      x: 10 + 60 * at,
      by: Math.random(),
    }))
    return places.sort((a, b) => a.by - b.by).map(({ x }) => x)
  }
}
