import { get } from '@/utils/request'

export const chatUnReadMsgNum = () => get<number>('v3/helpdesk/front/chat/unReadMsgNum')
