/*
 * Reports clicks on a video's goods and reads the member's author role and the video settings.
 */
import { get, post } from '@/utils/request'

export const videoUpdateGoodsClickNum = (data: { videoId: string; goodsId: number | string }) =>
  post('v3/video/front/video/updateGoodsClickNum', data)
/** The member as an author; `roleType` 2 may go live. */
export const videoAuthorPersonPage = () => get<{ roleType?: number }>('v3/video/front/video/author/personPage')
/**
 * Entries carry their `name`, so a value can be found by name and not by position.
 */
export const videoSettingGetSettingList = (data: { str: string }) =>
  get<{ name: string; value: string }[]>('v3/video/front/video/setting/getSettingList', data)
