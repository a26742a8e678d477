/*
 * Signs in with two requests: the first turns a `jsCode` into an `openid`, which the second needs
 * together with `code`.
 */
import { get, post } from '@/api/call'
import type { LoginRecord } from '@/store'

export const huiMinLoginGetJsCode = get('v3/member/huiMinLogin/getJsCode')<{ jsCode: string }, { openid: string }>

export const huiMinLoginLogin = post('v3/member/huiMinLogin/login')<{ code: string; openid: string }, LoginRecord>
