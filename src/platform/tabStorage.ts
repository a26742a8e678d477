import { isFramed } from './frame'

const own = new Map<string, string>()

/** Strings of a single browser tab, which survive a reload. A frame reads those of the tab around it. */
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
