const [WIDTH, HEIGHT] = [432, 768]
const FRAMES_A_SECOND = 20

export interface Levels {
  beauty: number
  whiteness: number
}

const WHY: Record<string, string> = {
  NotAllowedError: '请允许使用摄像头和麦克风后再开始直播',
  NotFoundError: '没有找到摄像头或麦克风',
  NotReadableError: '摄像头或麦克风正被其他应用占用',
}

/** Returns the level of a filter, from 0 to 9. Values above 9 count as 5, the middle. */
export const levelOf = (level: number) => (level > 9 ? 5 : level)

function filterOf(levels: Levels) {
  const [beauty, whiteness] = [levelOf(levels.beauty), levelOf(levels.whiteness)]
  return `blur(${beauty * 0.1}px) brightness(${1 + whiteness * 0.03}) saturate(${1 - whiteness * 0.015})`
}

/** Opens the front camera and the microphone. The picture is cropped to portrait and filtered. */
export async function openCamera(levels: Levels) {
  if (!navigator.mediaDevices) throw new Error('当前环境无法使用摄像头')
  const devices = await navigator.mediaDevices
    .getUserMedia({ video: { facingMode: 'user', frameRate: FRAMES_A_SECOND }, audio: true })
    .catch(({ name }: Error) => Promise.reject(new Error(WHY[name] ?? '摄像头打开失败')))

  // The picture is drawn by a timer, outside the document. So it continues while another page is in front.
  const source = Object.assign(document.createElement('video'), { muted: true, playsInline: true })
  const canvas = Object.assign(document.createElement('canvas'), { width: WIDTH, height: HEIGHT })
  const brush = canvas.getContext('2d', { alpha: false })!
  source.srcObject = devices
  const play = () => void source.play().catch(() => {})
  // Continue after a phone call has paused the video.
  source.onpause = play
  play()
  const timer = setInterval(() => {
    if (!source.videoWidth) return
    const scale = Math.max(WIDTH / source.videoWidth, HEIGHT / source.videoHeight)
    const [width, height] = [WIDTH / scale, HEIGHT / scale]
    const [left, top] = [(source.videoWidth - width) / 2, (source.videoHeight - height) / 2]
    brush.filter = filterOf(levels)
    brush.drawImage(source, left, top, width, height, 0, 0, WIDTH, HEIGHT)
  }, 1000 / FRAMES_A_SECOND)

  const stream = new MediaStream([...canvas.captureStream().getTracks(), ...devices.getAudioTracks()])
  return {
    stream,
    close() {
      clearInterval(timer)
      for (const track of [...devices.getTracks(), ...stream.getTracks()]) track.stop()
      source.srcObject = null
    },
  }
}

export type Camera = Awaited<ReturnType<typeof openCamera>>
