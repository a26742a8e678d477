import { reactive } from 'vue'

const forgets: (() => void)[] = []

/** Defines a store: a reactive record for the whole app, with the methods that change it. Created at first use. */
export function defineStore<T extends object>(make: () => T) {
  let store: T | undefined
  forgets.push(() => (store = undefined))
  return () => (store ??= bound(reactive(make()) as T))
}

/** Binds the methods to their store, so that they can be passed on as plain functions. */
function bound<T extends object>(store: T) {
  for (const [name, value] of Object.entries(store))
    if (typeof value === 'function') Object.assign(store, { [name]: value.bind(store) })
  return store
}

/** Resets all stores, as a restart of the app does. For tests. */
export const renewStores = () => forgets.forEach((forget) => forget())
