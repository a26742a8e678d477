interface Playing {
  /** Position at which a recording starts, in seconds. Undefined for a live stream: it starts at its newest picture. */
  from?: number
  /** The element has its source and can be played. */
  onReady(): void
  /** The stream is still empty, or was interrupted. */
  onBreak(): void
  /** This phone cannot play the format. */
  onUnplayable(): void
}

/** Sets the element's source. Returns the function that removes it. */
type Attach = (video: HTMLVideoElement, address: string, playing: Playing) => () => void

const direct: Attach = (video, address) => {
  video.src = address
  return () => {
    video.removeAttribute('src')
    video.load()
  }
}

async function hls(): Promise<Attach> {
  if (!window.MediaSource) return direct
  const { default: Hls } = await import('hls.js/light')
  return (video, address, { onBreak }) => {
    const player = new Hls({ liveSyncDurationCount: 2, liveMaxLatencyDurationCount: 5, backBufferLength: 10 })
    player.on(Hls.Events.ERROR, (_, { fatal }) => fatal && onBreak())
    player.loadSource(address)
    player.attachMedia(video)
    return () => player.destroy()
  }
}

async function flv(): Promise<Attach | undefined> {
  const { default: mpegts } = await import('mpegts.js')
  // Not supported by iPhones before iOS 17.1.
  if (!mpegts.isSupported()) return
  mpegts.LoggingControl.enableAll = false
  return (video, url, { from, onBreak }) => {
    const isLive = from === undefined
    const player = mpegts.createPlayer({ type: 'flv', url, isLive }, { liveBufferLatencyChasing: isLive })
    player.on(mpegts.Events.ERROR, onBreak)
    player.attachMediaElement(video)
    player.load()
    return () => player.destroy()
  }
}

/** Plays a live stream or a recording, by the format in its address. Returns the function that stops it. */
export function playStream(video: HTMLVideoElement, address: string, playing: Playing) {
  const { from, onReady, onBreak, onUnplayable } = playing
  const listening = new AbortController()
  const { signal } = listening
  let detach: (() => void) | undefined

  function end() {
    listening.abort()
    detach?.()
    detach = undefined
  }

  // Wait, because a library must not be destroyed inside its own error event. `end()` comes last, because it resets the
  // position that `onBreak()` reads.
  const broken = () =>
    queueMicrotask(() => {
      if (signal.aborted) return
      onBreak()
      end()
    })

  video.addEventListener('error', broken, { signal })
  if (from === undefined) video.addEventListener('ended', broken, { signal })
  else video.addEventListener('loadedmetadata', () => (video.currentTime = from), { signal, once: true })

  const [path] = address.toLowerCase().split(/[?#]/)
  const way = path.endsWith('.m3u8') ? hls() : path.endsWith('.flv') ? flv() : Promise.resolve(direct)
  way
    .then((attach) => {
      if (signal.aborted) return
      if (!attach) return onUnplayable()
      detach = attach(video, new URL(address, location.href).href, { ...playing, onBreak: broken })
      onReady()
    })
    .catch(broken)

  return end
}
