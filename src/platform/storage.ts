import { isFramed } from './frame'
import { service } from './shell'

const MEMBER_KEYS = 'memberKeys'
const memberKeys = new Set<string>()

const kept = service('storage', {
  get: (key: string) => localStorage.getItem(key),
  set: (key: string, text: string) => localStorage.setItem(key, text),
  remove: (key: string) => localStorage.removeItem(key),
  keys: () => Object.keys(localStorage),
})

/** Reads what is kept, but holds its own changes in memory. */
function unwritten(): typeof kept {
  const changes = new Map<string, string | null>()
  const get = (key: string) => (changes.has(key) ? changes.get(key)! : kept.get(key))
  return {
    get,
    set: (key, text) => void changes.set(key, text),
    remove: (key) => void changes.set(key, null),
    keys: () => [...new Set([...kept.keys(), ...changes.keys()])].filter((key) => get(key) !== null),
  }
}

const texts = isFramed ? unwritten() : kept

/** What is kept under the keys that several areas read; `store/stored.ts` names them. */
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

/** Key-value storage that survives restarts. Values are kept as JSON, so numbers stay numbers. */
export const storage = {
  get,

  set(key: string, value: unknown) {
    if (value === undefined) return storage.remove(key)
    try {
      texts.set(key, JSON.stringify(value))
    } catch (error) {
      console.warn('storage is full:', key, error)
    }
  },

  remove(key: string) {
    texts.remove(key)
  },

  clear() {
    texts.keys().forEach(storage.remove)
  },
}

/**
 * Names what belongs to the signed-in member, so that logout removes it and the next member on the same phone
 * never sees it. A key that ends in "*" stands for all keys that begin so. Call it where the key is defined.
 */
export function memberStorage<T extends string>(key: T): T {
  memberKeys.add(key)
  // Kept, since after a restart a logout may come before the page that defines the key is opened.
  const known = storage.get<string[]>(MEMBER_KEYS) ?? []
  if (!known.includes(key)) storage.set(MEMBER_KEYS, [...known, key])
  return key
}

export function clearMemberStorage() {
  const known = [...memberKeys, ...(storage.get<string[]>(MEMBER_KEYS) ?? [])]
  const prefixes = known.filter((key) => key.endsWith('*')).map((key) => key.slice(0, -1))
  for (const key of texts.keys()) {
    if (known.includes(key) || prefixes.some((prefix) => key.startsWith(prefix))) storage.remove(key)
  }
}
