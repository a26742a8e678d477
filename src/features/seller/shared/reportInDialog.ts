import { TransportFailure } from '@/platform/http'
import { modal } from '@/platform/ui'
import { reportBriefly, type Report } from '@/utils/request'

/** A refusal is a short toast; a request that got no answer is written out in a dialog of this title. */
export const reportInDialog =
  (title: string): Report =>
  (failure) => {
    if (failure instanceof TransportFailure) void modal({ title, content: JSON.stringify({ errMsg: failure.message }) })
    else reportBriefly(failure)
  }
