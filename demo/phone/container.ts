/*
 * Offers `JSBridge` on `window` if the `container` knob is set. Answers go to the `success` or
 * `fail` callback of the call, and stored values to `sessionStorage`.
 */
import { show } from './parts/screen'
import { knob } from './parts/shell'

interface Answers {
  success?: (value: object) => void
  fail?: (value: object) => void
}

/**
 * The prefix separates these values from the page's own entries.
 */
const kept = (key: string) => `demoContainer:${key}`

/** Simulates the container of a partner's app. Its values survive a reload and include the login of `/demo/enter`. */
const JSBridge = {
  ready: (run: () => void) => run(),
  getLocalGlobalData({ key, success, fail }: Answers & { key: string }) {
    const text = sessionStorage.getItem(kept(key))
    // A stored null is the text "null", which is not empty, so it succeeds with `data: null`. Only
    // a key that was never set fails.
    if (text) success?.({ data: JSON.parse(text) })
    else fail?.({ errMsg: 'getLocalGlobalData:fail' })
  },
  setLocalGlobalData: ({ key, data = null }: { key: string; data?: unknown }) =>
    sessionStorage.setItem(kept(key), JSON.stringify(data)),
  getLoginCode: ({ success }: Answers) => success?.({ code: 'demo-login-code' }),
  getUserInfoCode: ({ success }: Answers) => success?.({ code: 'demo-user-code' }),
  async shareWebpage({ data, scene, success, fail }: Answers & { data: object; scene: string }) {
    if ((await show('合作方 App', { scene, ...data }, ['发送'])) === '发送') success?.({})
    else fail?.({ errMsg: 'shareWebpage:cancel' })
  },
}

if (knob('container')) Object.assign(window, { JSBridge })
