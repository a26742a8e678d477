/*
 * Serves the regional activity: its page texts and banners, the areas, shops and goods taking
 * part, and the check before an order. The rows come from the helpers in the region area, and this
 * code pages them and picks fields. The detail alone goes through askedActivity, with promotion
 * type 106.
 */
import type * as calls from '@/api/promotion/front/usual'
import { askedActivity } from '../../../areas/promotion/detail'
import {
  areasBelow,
  goodsRows,
  refusalOfPurchase,
  searchGoods,
  searchShops,
  shopsOf,
  usualOf,
} from '../../../areas/region/activity'
import { storeTile } from '../../../areas/region/places'
import { paged, whole, type Answers } from '../../../core'

export default {
  'GET v3/promotion/front/usual/detail': (call) => {
    const { common, price, state } = askedActivity(call, 106)
    return { ...common, state, usualPrice: price }
  },
  'GET v3/promotion/front/usual/banner': (call) => whole(call, usualOf(call).banners),
  'GET v3/promotion/front/usual/cmsInfo': (call) => {
    const { rule, picture } = usualOf(call)
    return { customerRuleDesc: rule, posterBackgroundImagePath: picture }
  },
  'GET v3/promotion/front/usual/queryAreaUsualList': (call) => paged(call, areasBelow(call)),
  'GET v3/promotion/front/usual/queryJoinStoreLists': (call) =>
    paged(
      call,
      shopsOf(call).map((store) => storeTile(call, store)),
    ),
  'GET v3/promotion/front/usual/queryGoodsList': (call) => paged(call, goodsRows(call)),
  'GET v3/promotion/front/usual/queryStoreLists': (call) => paged(call, searchShops(call)),
  'GET v3/promotion/front/usual/searchGoodsLists': (call) => paged(call, searchGoods(call)),
  'GET v3/promotion/front/usual/checkPreConfirmOrder': (call) => {
    // One text decides both fields: the flag is true exactly when refusalOfPurchase gives no
    // message. A refused purchase is thus a normal answer with a reason, not a failed request.
    const errorMessage = refusalOfPurchase(call)
    return { checkPreConfirmOrderSuccessFlag: !errorMessage, errorMessage }
  },
} satisfies Answers<typeof calls>
