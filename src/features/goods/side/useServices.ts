/*
 * Lets a member collect the goods or open a chat with the shop. Both actions first ask for a
 * member and end there for a guest. They need loaded goods, since they read `goodsData` without a
 * null check.
 */
import { followProductEdit } from '@/api/member/front/followProduct'
import { toast } from '@/platform/ui'
import { openChat } from '@/utils/openChat'
import { accepted, reportRefusal } from '@/utils/request'
import { ryxStatEvent } from '@/utils/stat'
import { useSubmit } from '@/utils/submit'
import { topicFields } from '../order'
import type { GoodsPage } from '../state'

/** Provides the buttons for collecting the goods and for chatting with its shop. */
export function useServices({ state, requireMember }: GoodsPage) {
  const collectGoods = useSubmit(
    async () => {
      if (!requireMember()) return
      const { goodsData, defaultProduct, preParam } = state
      // The wanted state is fixed before the request, so the request, the stored flag and the
      // statistics agree.
      const isCollect = !goodsData!.followGoods
      const answer = await accepted(
        followProductEdit({
          productIds: defaultProduct!.productId,
          isCollect,
          ...topicFields(preParam),
        }),
      )
      // Spreads the current record, not the one read before the request, so a reload in the
      // meantime is not overwritten with older data.
      state.goodsData = { ...state.goodsData!, followGoods: isCollect }
      // Only collecting is counted, not the removal from the collection.
      if (isCollect) {
        const { recommendType = '', unionStoreId } = preParam
        ryxStatEvent({
          behaviorType: 'fav',
          goodsId: state.goodsId,
          storeId: goodsData!.storeInf?.storeId,
          recommendType,
          unionStoreId,
        })
      }
      toast(answer.msg ?? '')
    },
    { report: reportRefusal },
  )

  function toKefu() {
    if (!requireMember()) return
    const { goodsId, goodsName, shareImage: goodsImage, storeInf, defaultProduct } = state.goodsData!
    const { productId, productPrice: goodsPrice } = defaultProduct
    openChat(storeInf ?? {}, { source: 'goods', showData: { productId, goodsId, goodsName, goodsImage, goodsPrice } })
  }

  return { collectGoods, toKefu }
}
