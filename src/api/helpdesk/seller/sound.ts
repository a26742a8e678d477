import { post } from '@/api/call'

export const soundIsOpen = post('v3/helpdesk/seller/mobile/sound/setting/isOpen')<void, { isOpen: number }>

export const soundUpdate = post('v3/helpdesk/seller/mobile/sound/setting/update')<{ isOpen: number }>
