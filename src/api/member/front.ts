import { post } from '@/utils/request'

/** `visitType`: 1 entering, 2 leaving. */
export const productLookLogAdd = (data: { productId: number | string; visitType: 1 | 2 }) =>
  post('v3/member/front/productLookLog/add', data)
