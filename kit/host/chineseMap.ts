import gcoord from 'gcoord'

interface Position {
  latitude: number
  longitude: number
}

/** Chinese maps have coordinates of their own, hundreds of metres from those that phones know. */
export function toChineseMap(position: Position): Position {
  const { WGS84, GCJ02, transform } = gcoord
  const [longitude, latitude] = transform([position.longitude, position.latitude], WGS84, GCJ02)
  return { latitude, longitude }
}
