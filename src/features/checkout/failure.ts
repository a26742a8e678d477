import type { Answer } from '@/utils/request'

/** A broken gateway answers without a word of the backend's own. */
export const isAnswer = <T>(answer: Answer<T> | undefined): answer is Answer<T> =>
  !!answer && typeof answer === 'object' && !!(answer.state ?? answer.code)
