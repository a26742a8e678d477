import { ref } from 'vue'
import { memberStorage, storage } from '@/platform/storage'

/** The member's last search words, newest first and without duplicates. */
export function useWordHistory(name: string, most = 15) {
  const key = memberStorage(name)
  const words = ref(
    String(storage.get(key) ?? '')
      .split('~')
      .filter((word) => word.trim()),
  )

  function record(word: string) {
    words.value = [...new Set([word, ...words.value])].filter((one) => one && !one.includes('~')).slice(0, most)
    storage.set(key, words.value.join('~'))
  }

  function clear() {
    words.value = []
    storage.remove(key)
  }

  return { words, record, clear }
}

const REFUSED = /[!-/:-@[-`{-~·—‘“”…、。《》【】！（），：；？\uFFE5]/

/** Whether a text has punctuation marks, which the search does not accept. */
export const hasRefusedMark = (text: string) => REFUSED.test(text)
