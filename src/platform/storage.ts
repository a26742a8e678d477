import { isFramed } from './frame'
import { service } from './shell'

const MEMBER_KEYS = 'memberKeys'
const memberKeys = new Set<string>()
let isKeeping = false

const kept = service('storage', {
  get: (key: string) => localStorage.getItem(key),
  set: (key: string, text: string) => localStorage.setItem(key, text),
  remove: (key: string) => localStorage.removeItem(key),
  keys: () => Object.keys(localStorage),
})

function attempt<T>(act: () => T, otherwise: T) {
  try {
    return act()
  } catch {
    return otherwise
  }
}

/** Values that are lost when the app closes, because storage is full or forbidden, or the app runs in a frame. */
const unkept = new Map<string, string | null>()

const texts = {
  get: (key: string) => (unkept.has(key) ? unkept.get(key)! : attempt(() => kept.get(key), null)),
  /** Null removes the key. */
  set(key: string, text: string | null) {
    const keep = () => (text === null ? kept.remove(key) : kept.set(key, text), true)
    if (!isFramed && attempt(keep, false)) unkept.delete(key)
    else unkept.set(key, text)
  },
  keys() {
    const all = new Set([...attempt(() => kept.keys(), []), ...unkept.keys()])
    return [...all].filter((key) => texts.get(key) !== null)
  },
}

/** Types of the values under keys that several areas read. `store/stored.ts` adds them. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface Stored {}

function get<Key extends keyof Stored>(key: Key): Stored[Key] | undefined
function get<T = unknown>(key: string): T | undefined
function get(key: string): unknown {
  const text = texts.get(key)
  if (text === null) return undefined
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

/** Key-value storage that survives restarts. Values are stored as JSON, so numbers stay numbers. */
export const storage = {
  get,

  set(key: string, value: unknown) {
    texts.set(key, value === undefined ? null : JSON.stringify(value))
  },

  remove(key: string) {
    texts.set(key, null)
  },

  clear() {
    texts.keys().forEach(storage.remove)
  },
}

/**
 * Marks a key as member data: logout removes it, so that the next member on this phone never sees it. A key that ends
 * in "*" stands for all keys with this beginning. Call it where the key is defined.
 */
export function memberStorage<T extends string>(key: T): T {
  // Many keys are marked at the start, and stored together.
  if (!isKeeping) queueMicrotask(keepKeys)
  isKeeping = true
  memberKeys.add(key)
  return key
}

const allKeys = () => [...new Set([...memberKeys, ...(storage.get<string[]>(MEMBER_KEYS) ?? [])])]

/** Stores the marked keys: after a restart, logout may run before the page that marks a key has opened. */
function keepKeys() {
  isKeeping = false
  storage.set(MEMBER_KEYS, allKeys())
}

export function clearMemberStorage() {
  const known = allKeys()
  const prefixes = known.filter((key) => key.endsWith('*')).map((key) => key.slice(0, -1))
  for (const key of texts.keys()) {
    if (known.includes(key) || prefixes.some((prefix) => key.startsWith(prefix))) storage.remove(key)
  }
}
