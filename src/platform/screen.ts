import { service } from './shell'

interface Screen {
  /** Answers the function that lets it go dark again. The system lets go by itself when the app is hidden. */
  keepScreenOn(): () => void
}

export const { keepScreenOn } = service<Screen>('screen', {
  keepScreenOn() {
    const lock = navigator.wakeLock?.request('screen').catch(() => undefined)
    return () => void lock?.then((held) => held?.release())
  },
})
