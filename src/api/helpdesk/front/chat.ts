import { get } from '@/api/call'

export const chatUnReadMsgNum = get('v3/helpdesk/front/chat/unReadMsgNum')<void, number>
