import { ref } from 'vue'
import { memberStorage, storage } from '@/platform/storage'
import { session } from '@/store/session'

const writes = ref(0)

/**
 * A stored value of the member who is signed in now. Unlike a `memberStorage` key it waits for him through an expired
 * login, and no other member reads it. Where a host signed him in without naming him, it ends with the login.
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
