import { computed, reactive, ref, shallowRef } from 'vue'
import { spreaderSharePosters } from '@/api/spreader/front/spreader'
import { spreaderGoodsShare } from '@/api/spreader/front/spreaderGoods'
import { spreaderShareAddRecord } from '@/api/spreader/front/spreaderShare'
import { chainOfQuery } from '@/components/deco/topicChain'
import { usePoster } from '@/components/share/poster'
import type { GoodsPage } from '@/features/goods/state'
import { usePage, type ShareCard } from '@/platform/page'
import { useStore } from '@/store'
import { useLoad } from '@/utils/load'
import { pictureOf } from '@/utils/pictureAnswer'
import { dataOf, isTransient, Refusal, sayNothing } from '@/utils/request'
import type { Id } from '@/utils/types'
import { usePromoterOnly } from './zone'

/** Goods to share or, without `productId`, the promoter's shop. */
export interface Shared {
  goodsName: string
  goodsBrief?: string | null
  shareImage?: string
  goodsImage?: string
  productImage?: string
  /** Link of the shop. For goods, the link is loaded. */
  shareLink?: string
  productId?: Id
  spreaderGoodsId?: Id
  promotionId?: Id
  promotionType?: Id
}

const LONGEST_CHAIN = 4
const ASK_AGAIN_MS = 3000
export const THUMBNAIL = '?x-oss-process=image/resize,m_fill,w_120,120'

export async function pngOf(bytes: Promise<ArrayBuffer>) {
  const picture = await pictureOf(bytes)
  if (!picture.startsWith('data:image/png')) throw new Refusal(undefined)
  return picture
}

/** Returns the card for the share menu of the page's title bar. */
export function cardOf(record: Shared | undefined, href = record?.shareLink): ShareCard | undefined {
  if (!record || !href) return
  const path = record.productId ? '/standard/product/detail' : '/extra/tshou/mShop/shareShop'
  const imageUrl = record.shareImage || record.goodsImage || record.productImage
  const summary = record.goodsBrief ?? undefined
  return { title: record.goodsName, summary, path: `${path}?${href.slice(href.indexOf('?') + 1)}`, imageUrl }
}

export type ZoneShare = ReturnType<typeof useZoneShare>

/** Loads the link and poster that `TsShare.vue` shares. Both are cleared when another record is set. */
export function useZoneShare(chain?: ReturnType<typeof chainOfQuery>) {
  const page = usePage()
  const isOpen = ref(false)
  const record = shallowRef<Shared>()
  const href = ref<string>()
  const keys = () => ({ productId: record.value!.productId!, spreaderGoodsId: record.value!.spreaderGoodsId })

  const asked = useLoad(() => dataOf(spreaderGoodsShare(keys())), {
    immediate: false,
    renews: false,
    report(failure) {
      sayNothing(failure)
      if (isTransient(failure)) page.timeout(askAgain, ASK_AGAIN_MS)
    },
    onLoad: ({ shareLink }) => (href.value = shareLink),
  })
  const poster = usePoster(async () => {
    const { promotionId, promotionType } = record.value!
    const topic = chain && { ...chain, zhuangTiIds: chain.zhuangTiIds.split(',', LONGEST_CHAIN).join(',') }
    return {
      picture: await pngOf(spreaderSharePosters({ ...keys(), source: 0, promotionId, promotionType, ...topic })),
    }
  })

  /** Loads a missing link again, if the user waits for it in the open sheet. */
  function askAgain() {
    if (isOpen.value && record.value?.productId && !href.value && !asked.loading) void asked.reload()
  }

  function setLink(link?: string) {
    asked.cancel()
    href.value = link
  }

  function take(next: Shared) {
    record.value = next
    setLink(next.productId ? undefined : next.shareLink)
    if (!next.productId) return poster.drop()
    void asked.reload()
    void poster.reload()
  }

  function open(next = record.value) {
    isOpen.value = true
    if (next && next !== record.value) take(next)
    else askAgain()
  }

  const link = computed(() => {
    if (!record.value || !href.value) return undefined
    const { goodsName: title, goodsBrief, shareImage, goodsImage } = record.value
    const picture = shareImage || goodsImage
    return {
      href: href.value,
      title,
      summary: goodsBrief ?? '',
      imageUrl: picture && picture.split('?')[0] + THUMBNAIL,
    }
  })

  page.on('hide', () => void (isOpen.value = false))
  return reactive({
    isOpen,
    link,
    poster: computed(() => (record.value?.productId ? poster : undefined)),
    card: computed(() => cardOf(record.value, href.value ?? '')),
    take,
    open,
    setLink,
  })
}

/** Shares the goods of a detail page. Choosing a specification only changes the link. */
export function useDetailShare({ state, onLoaded, onChosen }: GoodsPage) {
  const store = useStore()
  const chain = chainOfQuery(state.preParam)
  const share = useZoneShare(chain)
  const { spreaderGoodsId, promotionId = 0, promotionType = 0 } = state.preParam
  const topic = Object.entries(chain ?? {}).map((pair) => `&${pair.join('=')}`)

  onLoaded((goods) => {
    if (goods)
      share.take({ ...goods, productId: goods.defaultProduct.productId, spreaderGoodsId, promotionId, promotionType })
  })
  onChosen(({ shareLink }) => share.setLink(shareLink && shareLink + topic.join('')))
  usePage().on('share', () => share.card)

  const goShare = usePromoterOnly(() => {
    share.open()
    const spreaderMemberId = store.userCenterData?.memberId
    spreaderShareAddRecord({ spreaderMemberId, productId: state.productId }).catch(sayNothing)
  })
  return { share, goShare }
}
