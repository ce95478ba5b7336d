import gcoord from 'gcoord'

interface Position {
  latitude: number
  longitude: number
}

/**
 * Converts coordinates from WGS-84, which phones use, to GCJ-02, which Chinese maps use. The two are
 * hundreds of metres apart.
 */
export function wgs84ToGcj02(position: Position): Position {
  const { WGS84, GCJ02, transform } = gcoord
  const [longitude, latitude] = transform([position.longitude, position.latitude], WGS84, GCJ02)
  return { latitude, longitude }
}
