/** Where a like is at a moment of its life: the middle of its upper edge, in pixels. */
interface Place {
  x: number
  y: number
  scale: number
  opacity: number
}

/** A whole number, either end included. */
const between = (least: number, most: number) =>
  least + Math.floor(Math.random() * (most - least + 1))

export const pick = <Item>(items: Item[]) => items[between(0, items.length - 1)]!

/** Share of its life in which a like grows. */
const GROWTH = 0.1

/** Sends up a like. Each sways, fades and ends in its own way. */
export function letFloat(now: number) {
  const duration = between(1500, 3000)
  const size = pick([0.3, 0.6, 0.9])
  const start = 140 + between(-20, 20)
  const frequency = between(2, 10)
  const amplitude = between(10, 20) * pick([1, -1])
  const fading = between(14, 18) / 100

  /** Gives nothing once it is gone. It rises by `height`. */
  return (time: number, height: number): Place | undefined => {
    const progress = Math.max(0, time - now) / duration
    if (progress >= 1) return
    const rest = 1 - progress
    const isGrowing = progress < GROWTH
    return {
      x: isGrowing ? start : start + amplitude * Math.sin(frequency * (progress - GROWTH)),
      y: height * rest,
      scale: size * Math.min(progress / GROWTH, 1),
      opacity: Math.min(rest / fading, 1),
    }
  }
}
