import { sellerGoodsList } from '@/api/goods/seller/goods'
import { sellerChatMsgLog } from '@/api/helpdesk/seller/chat'
import { shopTexts } from '@/api/helpdesk/seller/texts'
import { userFootprint, userOrders } from '@/api/helpdesk/sideLists'
import { loadShop, storedShop } from '@/features/seller/shared/shop'
import { router, safeDecode, usePage } from '@/platform/page'
import { actionSheet } from '@/platform/ui'
import { useStore } from '@/store'
import appEvent, { hostRecord } from '@/utils/app-event'
import { toHostOrBack } from '@/utils/hostReturn'
import { requireLogin } from '@/utils/loginGate'
import { usePagedList } from '@/utils/pagedList'
import { ryxStatEvent } from '@/utils/stat'
import { footprintThing, orderThing, useSideRows, useSideSheet } from './sideLists'
import type { Taps, Tool } from './taps'
import { useConversation } from './useConversation'

const ON_SALE = 3

/** The shop's side of a chat with a member or the platform. */
export function useSellerChat() {
  const page = usePage()
  const { memberId = '', pt_id = '', chatName, vid } = page.query
  const isNeedAssign = !memberId && !pt_id
  const chatRole = memberId && !pt_id ? 'member' : 'admin'
  const chatUserId = pt_id || memberId
  let shop = storedShop()
  const { chatBaseInfo } = useStore()
  // Ignore the stored chat if it is with another shop: in that chat, this user is the buyer.
  const identity = String(chatBaseInfo.storeId) === String(shop?.storeId) ? { ...chatBaseInfo } : {}

  const chat = useConversation({
    role: 'vendor',
    partner: chatRole + chatUserId,
    async identify() {
      const { storeId, vendorId } = (shop ??= await loadShop())
      const assign = isNeedAssign ? { isNeedAssign: 1 as const } : {}
      return { applicationType: 3, storeId, userId: vendorId, role: 'vendor', chatUserId, chatRole, ...assign }
    },
    history: (msgId) => sellerChatMsgLog({ chatUserType: chatRole, chatUserId, msgId }),
    subject: [identity, 'mainImage'],
    sendFields: ({ storeId }) => ({ sendStoreId: storeId }),
    readFields: () => ({ memberId: shop?.memberId }),
  })
  const replies = usePagedList(shopTexts('quick').list, { onBottom: false })

  const sheet = useSideSheet([
    {
      label: '用户订单',
      emptyText: '暂无订单数据',
      list: useSideRows((paging) => userOrders({ ...paging, chatRole, chatUserId }), orderThing, 20),
    },
    {
      label: '用户足迹',
      emptyText: '暂无足迹数据',
      list: useSideRows((paging) => userFootprint({ ...paging, memberId }), footprintThing, 999),
    },
    {
      label: '网店商品',
      emptyText: '暂无商品数据',
      list: useSideRows(
        (paging) => sellerGoodsList({ ...paging, state: ON_SALE }),
        ({ defaultProductId, mainImage, goodsName, goodsPrice }) => ({
          productId: defaultProductId,
          goodsImage: mainImage,
          goodsName,
          goodsPrice,
        }),
      ),
    },
  ])

  async function sendPicture() {
    const from = (['album', 'camera'] as const)[await actionSheet(['选择相册', '拍摄照片'])]
    return !!from && requireLogin() && !!(await chat.sendPicture(from))
  }

  const listTool = (at: number, icon: string) => ({
    text: sheet.lists[at].label,
    icon,
    run: () => sheet.open(sheet.lists[at]),
  })
  const tools: Tool[] = [
    { text: '相册', icon: 'photo-o', run: sendPicture },
    listTool(0, 'orders-o'),
    ...(chatRole === 'member' ? [listTool(1, 'clock-o')] : []),
    listTool(2, 'bag-o'),
  ]

  const taps: Taps = {
    ownAvatar: () => requireLogin() && router.navigate('/seller_shops/info/index'),
    peerAvatar: () =>
      Number(identity.storeId) &&
      router.navigate({ path: '/standard/store/shopHomePage', query: { vid: identity.storeId } }),
    order({ content: { orderSn = '' } }) {
      if (!requireLogin()) return
      const host = hostRecord()
      if (host) appEvent.goSellerOrderDetail(host, orderSn)
      else router.navigate({ path: '/seller_order/detail', query: { orderSn } })
    },
  }

  ryxStatEvent({ behaviorType: 'spv', storeId: vid || shop?.storeId })
  // Always prefix members with "用户", because a profile or a manipulated link may use the platform's name.
  const name = chatRole === 'member' ? `用户 ${safeDecode(chatName)}`.trim() : safeDecode(chatName)
  page.setTitle(isNeedAssign ? 'Selvaro平台客服' : name)
  const isSending = () => page.waits.length > 0 || chat.state.pending.length > 0
  return { screen: { chat, sheet, tools, taps, back: toHostOrBack }, replies, isSending }
}
