import { Cancelled, service } from '../shell'
import { openCamera, type Camera, type Levels } from './camera'
import { push } from './push'

export { levelOf } from './camera'

const pusherState = { CAMERA_ON: 1, PUSHING: 2, BROKEN: -1 }

interface Pusher {
  /** Switches camera and microphone on. Shows the picture in this element, or a native view in its place. */
  preview(view: HTMLVideoElement): Promise<void>
  /** Resolves once the server accepts the stream. Rejects with a text for the anchor (主播). */
  start(address: string): Promise<void>
  stop(): Promise<void>
  setLevels(levels: Levels): void
  /** Stops, and switches camera and microphone off. The pusher cannot be used again. */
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
    // The anchor may have left the page before allowing the camera.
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

/** Creates the pusher of a live room. Browsers stream only to http(s) addresses, native shells also to `rtmp:`. */
export const { createPusher } = service('livePusher', { createPusher: inBrowser })
