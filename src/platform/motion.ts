import { device } from './device'
import { service } from './shell'

/** Acceleration with gravity, in m/s². */
export interface MotionSample {
  x: number
  y: number
  z: number
}

interface Motion {
  /** The phone gives its samples only after a tap on the page. */
  needsTap: boolean
  /** Answers the function that ends it. A phone without the sensor tells nothing. */
  listen(hear: (sample: MotionSample) => void): () => void
  vibrateLong(): void
}

const LONG_MS = 400
const guarded = globalThis.DeviceMotionEvent as { requestPermission?(): Promise<string> } | undefined

export const motion = service<Motion>('motion', {
  needsTap: device.isIos && !!guarded?.requestPermission,
  listen(hear) {
    function tell({ accelerationIncludingGravity: forces }: DeviceMotionEvent) {
      if (typeof forces?.x === 'number') hear({ x: forces.x, y: forces.y ?? 0, z: forces.z ?? 0 })
    }
    const ask = () => void guarded?.requestPermission?.().catch(() => {})
    window.addEventListener('devicemotion', tell)
    window.addEventListener('click', ask, { once: true })
    return () => {
      window.removeEventListener('devicemotion', tell)
      window.removeEventListener('click', ask)
    }
  },
  vibrateLong: () => void navigator.vibrate?.(LONG_MS),
})
