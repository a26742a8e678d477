/** A search history with the word in front of the former ones, each once. */
export const withWord = (words: string[], word: string, most = 15) =>
  [...new Set([word, ...words])].filter(Boolean).slice(0, most)
