import { shownToast, toast } from './ui'

declare global {
  interface Window {
    /** The native shell's services by name. Must be set before the app's script starts. */
    appShell?: Record<string, object | undefined>
  }
}

/** Returns a service of the native shell. The browser's version provides everything that the shell lacks. */
export function service<T extends object>(name: string, browser: T): T {
  const shell = window.appShell?.[name] as Partial<T> | undefined
  if (!shell) return browser
  return new Proxy(browser, {
    get(own, key) {
      const given = shell[key as keyof T]
      if (given === undefined) return own[key as keyof T]
      return typeof given === 'function' ? given.bind(shell) : given
    },
  })
}

/** Thrown if the user has cancelled, or after a toast has said why something is not possible. Show no other message. */
export class Cancelled extends Error {
  name = 'Cancelled'

  /** Compares only the name, because a native shell cannot use this class. */
  static [Symbol.hasInstance](error: unknown) {
    return (error as Error | undefined)?.name === 'Cancelled'
  }
}

export function unavailable(text: string): never {
  toast(text)
  throw new Cancelled(text)
}

/** Whether an action is not possible here and the toast that says so is still visible. A retry would not help. */
export const wasUnavailable = (failure: unknown) =>
  failure instanceof Cancelled && !!shownToast.value && shownToast.value.text === failure.message
