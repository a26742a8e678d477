import { device } from './device'
import { service } from './shell'
import { toast } from './ui'

/** Acceleration with gravity, in m/s². */
export interface MotionSample {
  x: number
  y: number
  z: number
}

interface Motion {
  /** Whether the phone reports motion only after a tap has called `ask()`. */
  needsTap: boolean
  ask(): void
  /** Returns the function that stops listening. A phone without the sensor reports nothing. */
  listen(hear: (sample: MotionSample) => void): () => void
  vibrateLong(): void
}

const LONG_MS = 400
const guarded = globalThis.DeviceMotionEvent as { requestPermission?(): Promise<string> } | undefined

export const motion = service<Motion>('motion', {
  needsTap: device.isIos && !!guarded?.requestPermission,
  async ask() {
    const answer = await guarded?.requestPermission?.().catch(() => {})
    // After a refusal, the phone asks again only if the browser has been closed.
    if (answer === 'denied') toast('请彻底关闭浏览器，重新打开后允许使用动作感应', { duration: 4000 })
  },
  listen(hear) {
    function tell({ accelerationIncludingGravity: forces }: DeviceMotionEvent) {
      if (typeof forces?.x === 'number') hear({ x: forces.x, y: forces.y ?? 0, z: forces.z ?? 0 })
    }
    window.addEventListener('devicemotion', tell)
    return () => window.removeEventListener('devicemotion', tell)
  },
  vibrateLong: () => void navigator.vibrate?.(LONG_MS),
})
