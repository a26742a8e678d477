import { ref } from 'vue'
import { memberStorage, storage } from '@/platform/storage'
import { session } from '@/store/session'

const writes = ref(0)

/**
 * Gives access to a stored value of the signed-in member. Unlike a `memberStorage` key it outlasts a logout, and no
 * other member can read it. If a host app signed the member in without an id, the next logout deletes it.
 */
export function memberNote<Value>(key: string) {
  const owner = session.memberId
  const unnamed = `${memberStorage('note:*').slice(0, -1)}${key}`
  const own = owner ? `${key}@${owner}` : unnamed
  return {
    key: own,
    get(): Value | undefined {
      void writes.value
      return storage.get<Value>(own) ?? storage.get<Value>(unnamed)
    },
    set(value: Value | undefined) {
      storage.remove(unnamed)
      storage.set(own, value)
      writes.value++
    },
  }
}
