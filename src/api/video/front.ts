import { post } from '@/utils/request'

export const videoUpdateGoodsClickNum = (data: { videoId: string; goodsId: number | string }) =>
  post('v3/video/front/video/updateGoodsClickNum', data)
