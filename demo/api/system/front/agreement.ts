/*
 * Serves one agreement by its code, or a paged list with just the codes and titles. An unknown
 * code is refused.
 */
import type * as calls from '@/api/system/front/agreement'
import { agreements } from '../../../areas/boot/agreements'
import { paged, refuse, type Answers } from '../../../core'

export default {
  'GET v3/system/front/agreement/detail': ({ data }) => {
    const found = agreements.find((one) => one.agreementCode === data.agreementCode) ?? refuse(255, '协议不存在')
    // Escapes the HTML of the deposit agreements (定金协议): the app must unescape it.
    const isEscaped = found.agreementCode.endsWith('_deposit_agreement')
    // Answers with a copy, because `agreements` is shared with other requests and must keep its
    // plain HTML.
    return isEscaped ? { ...found, content: found.content.replaceAll('<', '&lt;').replaceAll('>', '&gt;') } : found
  },
  'GET v3/system/front/agreement/list': (call) =>
    paged(
      call,
      agreements.map(({ agreementCode, title }) => ({ agreementCode, title })),
    ),
} satisfies Answers<typeof calls>
