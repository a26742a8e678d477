import { post } from '@/api/call'

/** Adds the member's Alipay account for withdrawals, or replaces it. */
export const alipayAuthAuthAdd = post('v3/member/front/alipayAuth/authAdd')<{ authCode: string }>
