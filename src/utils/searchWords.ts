import { ref } from 'vue'
import { memberStorage, storage } from '@/platform/storage'

/** A search history with the word in front of the former ones, each once. */
export const withWord = (words: string[], word: string, most = 15) =>
  [...new Set([word, ...words])].filter(Boolean).slice(0, most)

/** The words that the member last searched for, newest first. */
export function useWordHistory(name: string, most?: number) {
  const key = memberStorage(name)
  const words = ref(
    String(storage.get(key) ?? '')
      .split('~')
      .filter((word) => word.trim()),
  )

  function record(word: string) {
    words.value = withWord(words.value, word, most)
    storage.set(key, words.value.join('~'))
  }

  function clear() {
    words.value = []
    storage.remove(key)
  }

  return { words, record, clear }
}

const REFUSED = /[!-/:-@[-`{-~·—‘“”…、。《》【】！（），：；？￥]/

/** The search takes words only. */
export const hasRefusedMark = (text: string) => REFUSED.test(text)
