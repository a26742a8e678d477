import { router } from '@/platform/page'
import { useStore, type ChatBaseInfo } from '@/store'
import type { Amount, Id } from './types'

/** A shop, or the platform's customer service if `storeId` is 0. */
export type ChatPartner = Pick<ChatBaseInfo, 'storeId' | 'storeName' | 'storeLogo'>

export type ChatGoods = { productId: Id; goodsId?: Id; goodsName: string; goodsImage?: string; goodsPrice?: Amount }
export type ChatOrder = { orderSn: string; orderStateValue: string; createTime: string; orderProductList: ChatGoods[] }

/** The page from which the chat opens. The chat offers to send that page's product or order. */
export type ChatSubject =
  { source: 'goods'; showData: ChatGoods } | { source: 'order'; showData: ChatOrder } | { source: 'store' }

export function rememberChat({ storeId, storeName, storeLogo }: ChatPartner, subject?: ChatSubject) {
  const store = useStore()
  const { memberId, memberName, memberNickName, memberAvatar } = store.userCenterData
  const member = { memberId, memberName, memberNickName, memberAvatar }
  store.saveChatBaseInfo({ ...member, storeId, storeName, storeLogo, source: '', showData: {}, ...subject })
}

/** Opens the member's chat with a shop or the platform. The caller must check the login. */
export function openChat(partner: ChatPartner, subject?: ChatSubject) {
  rememberChat(partner, subject)
  router.navigate({ path: '/standard/chat/detail', query: { vid: partner.storeId } })
}

/** Opens the shop's chat with a member or a platform user (`pt_id`); without either, with the platform's service. */
export function openSellerChat(peer: { memberId?: Id; pt_id?: Id; chatName?: string } = {}) {
  router.navigate({ path: '/seller_im/chatDetail', query: sellerChatQuery(peer) })
}

export const sellerChatQuery = ({ memberId, pt_id, chatName }: { memberId?: Id; pt_id?: Id; chatName?: string }) => ({
  memberId: memberId ?? '',
  pt_id: pt_id ?? '',
  chatName: encodeURIComponent(chatName ?? ''),
})
