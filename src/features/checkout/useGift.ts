import { ref, shallowRef } from 'vue'
import { orderOperateConfirm, type ConfirmRecord } from '@/api/business/front/orderOperate'
import { settingGetBlessingCoverList, settingGetSettings } from '@/api/system/front/setting'
import { device } from '@/platform/device'
import { router, usePage, type Query } from '@/platform/page'
import { memberStorage, storage } from '@/platform/storage'
import { loading } from '@/platform/ui'
import { isOk, reportFailure } from '@/utils/request'
import { orderFrom, unmarked } from './requests'

const GIFT = memberStorage('giftLog')
/** Cover and blessing of the gift that is sent once more. */
const EARLIER = memberStorage('orderGiftLog')
const OTHER_SYSTEM = 1
const ONE_PRODUCT = 2

/** What the order confirmation is opened with: the count is the one that was priced. */
export function giftQuery(query: Query, data: ConfirmRecord) {
  const { productId, unionStoreId = '', goodsId, shareMemberId, isJinGang, zhuangTiIds = '', navigationId = '' } = query
  return {
    numbers: data.storeGroupList[0]?.productList[0]?.buyNum,
    productId,
    unionStoreId,
    goodsId,
    promotionType: data.promotionType ?? '',
    isVirtualGoods: data.isVirtualGoods ?? '',
    ifcart: ONE_PRODUCT,
    giftBuy: ONE_PRODUCT,
    ...(shareMemberId && { shareMemberId }),
    ...(Number(isJinGang) && { isJinGang: 1, zhuangTiIds, navigationId }),
  }
}

/** One product as a gift: its price, and what goes along with it. */
export function useGift() {
  const page = usePage()
  const { query } = page
  const data = shallowRef<ConfirmRecord>()
  const failed = ref(false)
  const blessingCoverList = shallowRef<{ coverPath: string }[]>([])
  const blessingCoverActiveIndex = ref(-1)

  const earlier: { coverPath?: string; blessingNotes?: string } = (query.orderSn && storage.get(EARLIER)) || {}
  const blessingNotes = ref(unmarked(earlier.blessingNotes))

  async function getPrice() {
    failed.value = false
    const end = loading('获取数据中', { mask: false })
    const leave = page.on('unload', end)
    const request = {
      giftBuy: ONE_PRODUCT,
      isCart: false,
      productId: query.productId,
      number: Number(query.numbers) || 1,
      source: 1,
      orderFrom: orderFrom(device.platform) ?? OTHER_SYSTEM,
    }
    const answer = await orderOperateConfirm(request).catch((error: unknown) => error as Error)
    leave()
    end()
    if (!(answer instanceof Error) && isOk(answer)) return void (data.value = answer.data)
    failed.value = true
    reportFailure(answer)
  }

  async function getCovers() {
    const answer = await settingGetBlessingCoverList({ pageSize: 1000 })
    if (!isOk(answer)) return
    blessingCoverList.value = answer.data.list ?? []
    blessingCoverActiveIndex.value = blessingCoverList.value.findIndex(
      ({ coverPath }) => coverPath === earlier.coverPath,
    )
  }

  async function getWords() {
    if (earlier.blessingNotes) return
    const answer = await settingGetSettings({ names: 'blessing_words' })
    // What the buyer has typed meanwhile stays.
    if (isOk(answer)) blessingNotes.value ||= answer.data[0] ?? ''
  }

  function getData() {
    void getPrice()
    getCovers().catch(() => {})
    getWords().catch(() => {})
  }

  function submit() {
    const { coverPath = '' } = blessingCoverList.value[blessingCoverActiveIndex.value] ?? {}
    storage.set(GIFT, { coverPath, blessingNotes: blessingNotes.value })
    router.redirect({ path: '/expackage/order/confirmOrder', query: giftQuery(query, data.value!) })
  }

  getData()
  return { data, failed, getPrice, blessingCoverList, blessingCoverActiveIndex, blessingNotes, submit }
}
