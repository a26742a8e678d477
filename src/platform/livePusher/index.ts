import { Cancelled, service } from '../shell'
import { openCamera, type Camera, type Levels } from './camera'
import { push } from './push'

export { levelOf } from './camera'

const pusherState = { CAMERA_ON: 1, PUSHING: 2, BROKEN: -1 }

interface Pusher {
  /** Switches camera and microphone on, and shows the picture in, or at the place of, this element. */
  preview(view: HTMLVideoElement): Promise<void>
  /** Settles once the server takes the stream; else fails with a text for the anchor. */
  start(address: string): Promise<void>
  stop(): Promise<void>
  setLevels(levels: Levels): void
  /** Stops, and switches camera and microphone off for good. */
  switchOff(): void
}

function inBrowser(onState: (code: number) => void): Pusher {
  const levels = { beauty: 0, whiteness: 0 }
  let view: HTMLVideoElement | undefined
  let opening: Promise<Camera> | undefined
  let isOff = false
  let starts = 0
  let stopPush: (() => void) | undefined

  async function open() {
    const opened = await openCamera(levels).catch((why) => {
      opening = undefined
      throw why
    })
    // The question for the camera may be answered long after the anchor has left.
    if (isOff) {
      opened.close()
      throw new Cancelled()
    }
    onState(pusherState.CAMERA_ON)
    return opened
  }

  async function camera() {
    if (isOff) throw new Cancelled()
    const { stream } = await (opening ??= open())
    if (view && view.srcObject !== stream) view.srcObject = stream
    return stream
  }

  function stop() {
    starts++
    stopPush?.()
    stopPush = undefined
  }

  return {
    async preview(element) {
      view = element
      await camera()
    },

    async start(address) {
      if (!/^https?:\/\//i.test(address)) throw new Error('当前环境不支持该推流地址，请使用App开播')
      stop()
      const own = starts
      const stream = await camera()
      if (own !== starts) throw new Cancelled()
      await new Promise<void>((onTaken, reject) => {
        function onFail(why: Error) {
          reject(why)
          onState(pusherState.BROKEN)
        }
        const end = push(stream, address, { onTaken, onFail })
        stopPush = () => {
          end()
          reject(new Cancelled())
        }
        onState(pusherState.PUSHING)
      })
    },

    stop: async () => stop(),

    setLevels: (given) => void Object.assign(levels, given),

    switchOff() {
      isOff = true
      stop()
      opening?.then((opened) => opened.close()).catch(() => {})
    },
  }
}

/** A native shell's pusher takes `rtmp:` addresses; the browser's takes http(s). */
export const { createPusher } = service('livePusher', { createPusher: inBrowser })
