const OPENS_PX = 5
const DRIFT_PX = 150

export interface Point {
  x: number
  y: number
}

/** Whether a row is open after a slide. A slide that starts within `edge` pixels of the left side never opens it. */
export function isOpenAfter(wasOpen: boolean, start: Point, now: Point, edge = -Infinity) {
  const dx = start.x - now.x
  if (dx < OPENS_PX || Math.abs(start.y - now.y) > DRIFT_PX) return false
  return wasOpen || (dx > OPENS_PX && start.x > edge)
}
