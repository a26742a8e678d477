// A browser's default codecs may produce a stream that players cannot play.
const FORMATS = ['video/mp4;codecs=avc1.42E01E,mp4a.40.2', 'video/mp4;codecs=avc1.42E01E,opus']
const CHUNK_MS = 1000
const POST_MS = 10_000
const FIRST_TRIES = 3
/** If this many chunks are waiting, they are dropped, and a new recording starts with the current picture. */
const MAX_WAITING = 12

type Outcome = 'taken' | 'refused' | 'lost'

async function post(address: URL, body: Blob): Promise<Outcome> {
  const request = new AbortController()
  const timer = setTimeout(() => request.abort(), POST_MS)
  try {
    const { ok, status } = await fetch(address, { method: 'POST', body, signal: request.signal })
    return ok ? 'taken' : status < 500 ? 'refused' : 'lost'
  } catch {
    return 'lost'
  } finally {
    clearTimeout(timer)
  }
}

interface Hearing {
  /** The server has accepted a chunk. */
  onTaken(): void
  /** The push has failed, and nothing more is sent. */
  onFail(why: Error): void
}

/**
 * Records the stream as fragmented MP4 and posts the chunks in order. Their address names the recording (`take`) and
 * the chunk's number (`part`), so that the server recognises a repeated chunk. Returns the function that stops.
 */
export function push(stream: MediaStream, address: string, { onTaken, onFail }: Hearing) {
  const mimeType = window.MediaRecorder && FORMATS.find((format) => MediaRecorder.isTypeSupported(format))
  if (!mimeType) throw new Error('当前浏览器不支持直播推流')
  const options = { mimeType, videoBitsPerSecond: 700_000, videoKeyFrameIntervalDuration: CHUNK_MS }
  let waiting: { to: URL; chunk: Blob }[] = []
  let recorder: MediaRecorder
  let [isSending, isStopped, isHeard] = [false, false, false]

  function stop() {
    isStopped = true
    if (recorder.state !== 'inactive') recorder.stop()
  }

  function fail(why: string) {
    waiting = []
    if (isStopped) return
    stop()
    onFail(new Error(why))
  }

  async function send() {
    isSending = true
    for (let losses = 0; waiting.length;) {
      const [first] = waiting
      const outcome = await post(first.to, first.chunk)
      if (outcome === 'taken') {
        waiting = waiting.filter((one) => one !== first)
        isHeard = true
        onTaken()
      } else if (outcome === 'refused') fail('直播服务器拒绝了推流')
      else if (isStopped || (!isHeard && ++losses >= FIRST_TRIES)) fail('无法连接直播服务器，请检查网络')
      else await new Promise((resolve) => setTimeout(resolve, CHUNK_MS))
    }
    isSending = false
  }

  function record() {
    const take = Math.random().toString(36).slice(2)
    let part = 0
    recorder = new MediaRecorder(stream, options)
    recorder.onerror = () => fail('直播画面录制失败')
    recorder.ondataavailable = ({ data: chunk }) => {
      if (!chunk.size) return
      if (waiting.length >= MAX_WAITING && !isStopped) {
        waiting = []
        recorder.ondataavailable = null
        recorder.stop()
        return record()
      }
      const to = new URL(address)
      to.searchParams.set('take', take)
      to.searchParams.set('part', String(part++))
      waiting.push({ to, chunk })
      if (!isSending) void send()
    }
    recorder.start(CHUNK_MS)
  }

  record()
  return stop
}
