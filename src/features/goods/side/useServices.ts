import { followProductEdit } from '@/api/member/front/followProduct'
import { router } from '@/platform/page'
import { toast } from '@/platform/ui'
import { useStore } from '@/store'
import { accepted, reportRefusal } from '@/utils/request'
import { ryxStatEvent } from '@/utils/stat'
import { useSubmit } from '@/utils/submit'
import { topicFields } from '../order'
import type { GoodsPage } from '../state'

/** Collecting the goods, and asking its shop about it. */
export function useServices({ state, isMember }: GoodsPage) {
  const store = useStore()

  const collectGoods = useSubmit(
    async () => {
      if (!isMember()) return
      const { goodsData, defaultProduct, preParam } = state
      const isCollect = !goodsData!.followGoods
      const answer = await accepted(
        followProductEdit({
          productIds: defaultProduct!.productId,
          isCollect,
          ...topicFields(preParam),
        }),
      )
      state.goodsData = { ...state.goodsData!, followGoods: isCollect }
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
    if (!isMember()) return
    const { goodsId, goodsName, shareImage: goodsImage, storeInf, defaultProduct } = state.goodsData!
    const { storeId, storeName, storeLogo } = storeInf ?? {}
    const { memberId, memberName, memberNickName, memberAvatar } = store.userCenterData
    const { productId, productPrice: goodsPrice } = defaultProduct
    store.saveChatBaseInfo({
      ...{ memberId, memberName, memberNickName, memberAvatar, storeId, storeName, storeLogo },
      source: 'goods',
      showData: { productId, goodsId, goodsName, goodsImage, goodsPrice },
    })
    router.navigate({ path: '/standard/chat/detail', query: { vid: storeId } })
  }

  return { collectGoods, toKefu }
}
