import { service } from './shell'

interface Screen {
  /** Answers the function that lets it go dark again. The system lets go by itself when the app is hidden. */
  keepScreenOn(): () => void
  /** The page in front: whether a swipe from the edge goes back, and what the keyboard does with it. */
  pageShown(page: { path: string; swipeBack?: false; keyboard?: 'pan' | 'resize' }): void
}

export const { keepScreenOn, pageShown } = service<Screen>('screen', {
  keepScreenOn() {
    const lock = navigator.wakeLock?.request('screen').catch(() => undefined)
    return () => void lock?.then((held) => held?.release())
  },
  pageShown() {},
})
