import { service } from './shell'

export interface Position {
  /** In the coordinate system of Chinese maps (GCJ-02). */
  longitude: number
  latitude: number
  city?: string
  province?: string
}

interface Location {
  currentPosition(): Promise<Position>
}

const AXIS = 6378245
const ECCENTRICITY = 0.00669342162296594

const wave = (value: number, ...parts: [number, number][]) =>
  parts.reduce((sum, [size, rate]) => sum + size * Math.sin(value * rate * Math.PI), 0)

/** Converts GPS coordinates to those of Chinese maps (GCJ-02). Places outside China stay as they are. */
function toGcj02(longitude: number, latitude: number): Position {
  if (longitude < 72.004 || longitude > 137.8347 || latitude < 0.8293 || latitude > 55.8271)
    return { longitude, latitude }
  const x = longitude - 105
  const y = latitude - 35
  const common = (wave(x, [20, 6], [20, 2]) * 2) / 3
  const north =
    -100 +
    2 * x +
    3 * y +
    0.2 * y * y +
    0.1 * x * y +
    0.2 * Math.sqrt(Math.abs(x)) +
    common +
    (wave(y, [20, 1], [40, 1 / 3], [160, 1 / 12], [320, 1 / 30]) * 2) / 3
  const east =
    300 +
    x +
    2 * y +
    0.1 * x * x +
    0.1 * x * y +
    0.1 * Math.sqrt(Math.abs(x)) +
    common +
    (wave(x, [20, 1], [40, 1 / 3], [150, 1 / 12], [300, 1 / 30]) * 2) / 3
  const radians = (latitude / 180) * Math.PI
  const curve = 1 - ECCENTRICITY * Math.sin(radians) ** 2
  return {
    latitude: latitude + (north * 180 * curve * Math.sqrt(curve)) / (AXIS * (1 - ECCENTRICITY) * Math.PI),
    longitude: longitude + (east * 180 * Math.sqrt(curve)) / (AXIS * Math.cos(radians) * Math.PI),
  }
}

export const { currentPosition } = service<Location>('location', {
  currentPosition: () =>
    new Promise((resolve, reject) => {
      if (!navigator.geolocation) return reject(new Error('no geolocation'))
      navigator.geolocation.getCurrentPosition(
        ({ coords }) => resolve(toGcj02(coords.longitude, coords.latitude)),
        (error) => reject(new Error(error.message)),
        { enableHighAccuracy: true, timeout: 10_000, maximumAge: 60_000 },
      )
    }),
})
