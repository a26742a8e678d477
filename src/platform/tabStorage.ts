import { isFramed } from './frame'

const own = new Map<string, string>()

/** Strings of this browser tab, which survive a reload. A page in an iframe can read them, but not change them. */
export const tabStorage = {
  get(key: string) {
    try {
      return own.get(key) ?? sessionStorage.getItem(key) ?? undefined
    } catch {
      return undefined
    }
  },

  set(key: string, text: string) {
    own.set(key, text)
    try {
      if (!isFramed) sessionStorage.setItem(key, text)
    } catch (error) {
      console.warn('only kept until a reload:', key, error)
    }
  },
}
