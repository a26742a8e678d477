import { service } from './shell'

interface Screen {
  /** Keeps the screen on. Returns the function that ends this. The system also ends it when the app is hidden. */
  keepScreenOn(): () => void
  /** Tells the native shell whether an edge swipe goes back, and whether the keyboard moves or shrinks the page. */
  pageShown(page: { path: string; swipeBack?: false; keyboard?: 'pan' | 'resize' }): void
}

export const { keepScreenOn, pageShown } = service<Screen>('screen', {
  keepScreenOn() {
    const lock = navigator.wakeLock?.request('screen').catch(() => undefined)
    return () => void lock?.then((held) => held?.release())
  },
  pageShown() {},
})
