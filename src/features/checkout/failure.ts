import { TransportFailure } from '@/platform/http'
import { reportFailure, type Answer } from '@/utils/request'

/** A broken gateway answers without a word of the backend's own. */
export const isAnswer = <T>(answer: Answer<T> | undefined): answer is Answer<T> => !!answer && typeof answer === 'object' && !!(answer.state ?? answer.code)

/** Says why a call failed, also when its answer does not. */
export function tellFailure(failure: unknown) {
  const isSilent = !(failure instanceof Error) && !(failure as Answer | undefined)?.msg
  reportFailure(isSilent ? new TransportFailure('no answer') : failure)
}
