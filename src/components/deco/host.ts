import { computed, inject, provide, shallowRef, type InjectionKey } from 'vue'
import { addPiece } from '@/components/cart/addPiece'
import { openDetail } from '@/components/goods/openDetail'
import { usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { addAsGuest } from '@/utils/guestCart'
import { isSignedIn } from '@/utils/login'
import type { Id } from '@/utils/types'
import { linkCallers, openLink, tapOf, type LinkCaller } from './links'
import { useMarketDay } from './marketDay'
import { handOnTopicChain } from './topicChain'
import type { DecoGoods, DecoLink, LinkPlace, Tap } from './types'

/** Properties of the decorated page that its blocks and links use. */
export interface HostPage {
  isJinGang?: number
  parentJinGang?: number
  decoId?: Id
  home_zhuangti_id?: Id
  zhuangTiType?: string
  store_id?: Id
  qrCodeId?: Id
  openWxId?: string
  mpAppId?: string
}

export interface HostEvents {
  needLogin: () => void
  cartUpdate: () => void
}

/** Gives the blocks of a decorated page its properties and the actions for taps. Blocks read them with `useDeco`. */
export function provideDeco(
  host: HostPage,
  { needLogin, cartUpdate }: HostEvents,
  caller: LinkCaller = linkCallers.renderer,
) {
  const page = usePage()
  const market = useMarketDay(host)

  /** Properties that the shared goods cards need from the page. */
  const topic = computed(() => ({
    isJinGang: host.isJinGang,
    parentJinGang: host.parentJinGang,
    decoId: host.decoId,
    qrCodeId: host.qrCodeId,
  }))

  /** Whether the buyer orders at a restaurant table, whose code was scanned. */
  const isTableOrder = () => Number(host.qrCodeId) > 0

  const place = (): LinkPlace => ({
    ...topic.value,
    home_zhuangti_id: host.home_zhuangti_id,
    store_id: host.store_id,
    // A scanned code has no `vid`. It has the shop's id in `scene`.
    vid: page.query.vid || host.store_id,
    needLogin,
    openMarket: market.open,
  })

  const deco = {
    host,
    topic,
    needLogin,
    cartUpdate,
    /** Index of the top carousel's current slide. The page's header has the colour of that slide. */
    swiperCurrent: shallowRef(0),
    todayData: market.todayData,

    skipTo: (tap: Partial<Tap>) => openLink(caller, { info: {}, link: {}, item: {}, ...tap }, place()),
    skipToNew: (link: DecoLink, item: object = link) => openLink(caller, tapOf(link, item), place()),

    toGoodsDetail({ productId, defaultProductId, goodsId, mainImage, goodsImage, goodsName: name }: DecoGoods) {
      const query = { productId: productId || defaultProductId, goodsId }
      const table = isTableOrder() ? { qrCodeId: host.qrCodeId, storeId: host.store_id } : {}
      const chain = host.isJinGang ? handOnTopicChain(place(), { kingkong: false }) : {}
      openDetail({ ...query, ...table, ...chain }, { picture: mainImage || goodsImage, name })
    },

    async addCart(goods: DecoGoods) {
      const productId = goods.productId || goods.defaultProductId
      if (!isSignedIn()) {
        addAsGuest(goods)
        toast('加入购物车成功！')
        return cartUpdate()
      }
      const table = isTableOrder() ? { cartType: 3, storeId: host.store_id } : {}
      if (await addPiece({ productId: productId ?? '', number: 1, ...table })) cartUpdate()
    },
  }
  provide(key, deco)
  return deco
}

export type Deco = ReturnType<typeof provideDeco>

const key: InjectionKey<Deco> = Symbol('deco')

export function useDeco(): Deco {
  const deco = inject(key)
  if (!deco) throw new Error('useDeco() was called outside HomeDeco')
  return deco
}
