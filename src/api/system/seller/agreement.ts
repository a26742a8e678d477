import { get } from '@/api/call'

/** Returns the agreement that a member must accept before opening a shop. */
export const mobileAgreementDetail = get('v3/system/seller/mobile/agreement/detail')<
  void,
  { title: string; content: string }
>

/** Returns an agreement as HTML, whose tags may be escaped. */
export const mobileAgreementAgreementDetail = get('v3/system/seller/mobile/agreement/agreementDetail')<
  { agreementCode: string },
  { content?: string | null }
>
