import { router } from '@/platform/page'
import { useStore, type ChatBaseInfo } from '@/store'
import type { Amount, Id } from './types'

/** A shop, or with `storeId` 0 the platform's service. */
export type ChatPartner = Pick<ChatBaseInfo, 'storeId' | 'storeName' | 'storeLogo'>

export type ChatGoods = { productId: Id; goodsId?: Id; goodsName: string; goodsImage?: string; goodsPrice?: Amount }
export type ChatOrder = { orderSn: string; orderStateValue: string; createTime: string; orderProductList: ChatGoods[] }

/** Where the member comes from. A goods or an order stands ready to be sent. */
export type ChatSubject =
  { source: 'goods'; showData: ChatGoods } | { source: 'order'; showData: ChatOrder } | { source: 'store' }

export function rememberChat({ storeId, storeName, storeLogo }: ChatPartner, subject?: ChatSubject) {
  const store = useStore()
  const { memberId, memberName, memberNickName, memberAvatar } = store.userCenterData
  const member = { memberId, memberName, memberNickName, memberAvatar }
  store.saveChatBaseInfo({ ...member, storeId, storeName, storeLogo, source: '', showData: {}, ...subject })
}

/** The member's conversation with a partner. The caller has seen to the login. */
export function openChat(partner: ChatPartner, subject?: ChatSubject) {
  rememberChat(partner, subject)
  router.navigate({ path: '/standard/chat/detail', query: { vid: partner.storeId } })
}

/** The shop's conversation with a member, a platform user (`pt_id`), or with neither whoever serves at the platform. */
export function openSellerChat(peer: { memberId?: Id; pt_id?: Id; chatName?: string } = {}) {
  router.navigate({ path: '/seller_im/chatDetail', query: sellerChatQuery(peer) })
}

export const sellerChatQuery = ({ memberId, pt_id, chatName }: { memberId?: Id; pt_id?: Id; chatName?: string }) => ({
  memberId: memberId ?? '',
  pt_id: pt_id ?? '',
  chatName: encodeURIComponent(chatName ?? ''),
})
