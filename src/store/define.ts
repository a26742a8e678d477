import { reactive } from 'vue'

const forgets: (() => void)[] = []

/** One reactive record for the whole app, with the methods that change it; made at its first use. */
export function defineStore<T extends object>(make: () => T) {
  let store: T | undefined
  forgets.push(() => (store = undefined))
  return () => (store ??= reactive(make()) as T)
}

/** As after a new start of the app. */
export const renewStores = () => forgets.forEach((forget) => forget())
