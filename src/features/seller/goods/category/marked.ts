/** A text in parts, of which the odd ones are the words searched for, in whatever letter case. */
export const splitAt = (text: string, words: string) =>
  words ? text.split(new RegExp(`(${words.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&')})`, 'i')) : [text]
