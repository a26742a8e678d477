/*
 * Posts a buyer's review as JSON in one request: scores for the order as a whole, and a list with
 * score, text and pictures per order line.
 */
import { postJson } from '@/api/call'
import type { Id } from '@/utils/types'

export interface OrderComment {
  orderSn: string
  description: number
  deliverSpeed: number
  serviceAttitude: number
  goodsCommentInfoList: {
    goodsId: Id
    productId: Id
    orderProductId: Id
    score: number
    content: string
    /** Paths of uploaded pictures, joined by ",". */
    image: string
  }[]
}

export const orderCommentAddOrderComment = postJson('v3/business/front/orderComment/addOrderComment')<OrderComment>
