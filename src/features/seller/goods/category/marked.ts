/** Splits a text at the search words, ignoring case. The parts with an odd index are the words that were found. */
export const splitAt = (text: string, words: string) =>
  words ? text.split(new RegExp(`(${words.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&')})`, 'i')) : [text]
