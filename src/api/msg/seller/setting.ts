/*
 * Loads and switches the messages that a seller receives, with one setting for app push and one
 * for each template.
 */
import { get, post } from '@/api/call'

export interface MessageSetting {
  tplCode: string
  tplName: string
  isReceive: number
}

export type MessageGroup = 'shop' | 'order' | 'goods' | 'bill' | 'promotion'

export const mobileMsgSettingGetAppPushSetting = get('v3/msg/seller/mobile/msg/setting/getAppPushSetting')<
  void,
  { isReceive: number }
>

/**
 * A group can be missing as well as null, so check for both before reading its templates.
 */
export const mobileMsgSettingList = get('v3/msg/seller/mobile/msg/setting/list')<
  { pageSize: number },
  Partial<Record<MessageGroup, MessageSetting[] | null>>
>

export const mobileMsgSettingIsReceive = post('v3/msg/seller/mobile/msg/setting/isReceive')<
  { tplCode: string; isReceive: number },
  null
>
