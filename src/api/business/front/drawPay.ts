import { get } from '@/api/call'

/** `apiPayState` is 1 once the lottery draw is paid. */
export const drawPayQueryPayInfo = get('v3/business/front/drawPay/queryPayInfo')<
  { paySn: string },
  { apiPayState: number }
>
