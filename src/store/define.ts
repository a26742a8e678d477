import { reactive } from 'vue'

const forgets: (() => void)[] = []

/** One reactive record for the whole app, with the methods that change it; made at its first use. */
export function defineStore<T extends object>(make: () => T) {
  let store: T | undefined
  forgets.push(() => (store = undefined))
  return () => (store ??= bound(reactive(make()) as T))
}

/** A method may be handed over alone. */
function bound<T extends object>(store: T) {
  for (const [name, value] of Object.entries(store))
    if (typeof value === 'function') Object.assign(store, { [name]: value.bind(store) })
  return store
}

/** As after a new start of the app. */
export const renewStores = () => forgets.forEach((forget) => forget())
