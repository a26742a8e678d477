import { get } from '@/api/call'

/** What a member agrees to before opening a shop. */
export const mobileAgreementDetail = get('v3/system/seller/mobile/agreement/detail')<
  void,
  { title: string; content: string }
>

/** The brackets of its markup may come escaped. */
export const mobileAgreementAgreementDetail = get('v3/system/seller/mobile/agreement/agreementDetail')<
  { agreementCode: string },
  { content?: string | null }
>
