import { post } from '@/api/call'
import type { Id } from '@/utils/types'

export const videoUpdateGoodsClickNum = post('v3/video/front/video/updateGoodsClickNum')<{
  videoId: string
  goodsId: Id
}>
