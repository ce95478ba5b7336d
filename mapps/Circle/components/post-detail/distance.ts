/*
 * Computes the great-circle distance between two positions with the haversine formula, treating
 * the earth as a sphere.
 */
import type { Position } from 'kit/host/position'

const EARTH = 6378.137
const radians = (degrees: number) => (degrees * Math.PI) / 180

/** Kilometres from one place to another, as "1.23"; 0 when one of them isn't known. */
export function getDistance(from?: Partial<Position>, to?: Partial<Position>) {
  const degrees = [from?.latitude, from?.longitude, to?.latitude, to?.longitude].map(Number)
  // A missing coordinate has become NaN; it and 0 both count as unknown, and the result is then a
  // number, not a string.
  if (!degrees.every(Boolean)) return 0
  const [lat1, lng1, lat2, lng2] = degrees.map(radians) as [number, number, number, number]
  const across = Math.sin((lng1 - lng2) / 2) ** 2
  const arc = Math.sin((lat1 - lat2) / 2) ** 2 + Math.cos(lat1) * Math.cos(lat2) * across
  return (2 * EARTH * Math.asin(Math.sqrt(arc))).toFixed(2)
}
