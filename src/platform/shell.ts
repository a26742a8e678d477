import { shownToast, toast } from './ui'

declare global {
  interface Window {
    /** What a native shell offers, by service; it must stand there before the app's script starts. */
    appShell?: Record<string, object | undefined>
  }
}

/** Uses the browser for everything that the native shell does not do itself. Its service may be an object of a class. */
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

/** The user went back from a picker, a payment or a share, or was told why it cannot be: nothing more to say. */
export class Cancelled extends Error {
  name = 'Cancelled'

  /** A native shell has only the name to say it with. */
  static [Symbol.hasInstance](error: unknown) {
    return (error as Error | undefined)?.name === 'Cancelled'
  }
}

export function unavailable(text: string): never {
  toast(text)
  throw new Cancelled(text)
}

/** Nothing was opened, and the user has just read why: trying again would not help. */
export const wasUnavailable = (failure: unknown) =>
  failure instanceof Cancelled && !!shownToast.value && shownToast.value.text === failure.message
