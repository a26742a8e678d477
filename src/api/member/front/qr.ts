import { post } from '@/api/call'

/** Signs the member in on the computer that shows the code `u`. */
export const qrLoginGrant = post('v3/member/front/qr/login/grant')<{ refreshToken: string; u: string }>
