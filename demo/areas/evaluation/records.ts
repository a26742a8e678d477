export interface Review {
  commentId: number
  goodsId: number
  productId: number
  specValues: string
  /** 0 for an invented reviewer. */
  memberId: number
  memberName: string
  memberAvatar: string
  /** 1 to 5. */
  score: number
  content: string
  images: string[]
  replyContent: string
  createTime: string
}

/** A buyer's three scores for the shop of an order, each 1 to 5. */
export interface ShopReview extends Pick<Review, 'memberName' | 'memberAvatar' | 'createTime'> {
  storeId: number
  orderSn: string
  description: number
  deliverSpeed: number
  serviceAttitude: number
}

declare module '../../world' {
  interface World {
    reviews: Review[]
    /** Newest first. */
    shopReviews: ShopReview[]
  }
}
