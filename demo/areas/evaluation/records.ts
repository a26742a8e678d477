export interface Review {
  commentId: number
  goodsId: number
  productId: number
  specValues: string
  /** 0 for people who are no members of this world. */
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

declare module '../../world' {
  interface World {
    reviews: Review[]
  }
}
