/*
 * Turns stars into labels and a buyer's input into the entry that the backend takes. A review
 * starts in `newReview`, `isTouched` compares it with that start, and `commentOf` flattens it for
 * sending.
 */
import type { OrderComment } from '@/api/business/front/orderComment'
import type { OrderProduct } from '@/api/business/front/orderInfo'

interface UploadedPicture {
  /** Address for showing the picture. */
  url: string
  /** Path that is sent to the backend. */
  path: string
}

/** The buyer's review of one goods line. */
export interface Review {
  goods: OrderProduct
  score: number
  content: string
  pictures: UploadedPicture[]
}

const SCORES = ['非常差', '差', '一般', '好', '非常好']
/**
 * Scores run from 1 to 5; 0 or 6 gives undefined.
 */
export const scoreText = (score: number) => SCORES[score - 1]

/**
 * 4 and 5 are 好评, 2 and 3 are 中评, and 1 or less is 差评.
 */
export const storeText = (stars: number) => (stars > 3 && '好评') || (stars > 1 && '中评') || '差评'

export const BEST = 5
export const newReview = (goods: OrderProduct): Review => ({ goods, score: BEST, content: '', pictures: [] })
export const isTouched = ({ score, content, pictures }: Review) => score !== BEST || !!content || pictures.length > 0

export const commentOf = ({
  goods,
  score,
  content,
  pictures,
}: Review): OrderComment['goodsCommentInfoList'][number] => ({
  content,
  goodsId: goods.goodsId,
  image: pictures.map(({ path }) => path).join(','),
  orderProductId: goods.orderProductId,
  productId: goods.productId,
  score,
})
