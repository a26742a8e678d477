import { nextTick, reactive, ref } from 'vue'
import { goodsGoodsList } from '@/api/goods/front/goods'
import { chatMsgLog, chatProblemList, chatUnReadMsgNum, type ChatMessage } from '@/api/helpdesk/front/chat'
import { myFootprint, myOrders } from '@/api/helpdesk/sideLists'
import { memberGetInfo } from '@/api/member/front/member'
import type { OrderAddress } from '@/api/member/front/memberAddress'
import { storeDetail } from '@/api/seller/front/store'
import { settingGetSettings } from '@/api/system/front/setting'
import { bus, router, safeDecode, usePage, type Query } from '@/platform/page'
import { memberStorage, storage } from '@/platform/storage'
import { modal, toast } from '@/platform/ui'
import { session, useStore, type ChatBaseInfo } from '@/store'
import appEvent, { hostRecord } from '@/utils/app-event'
import { toHostOrBack } from '@/utils/hostReturn'
import { useLoad } from '@/utils/load'
import { requireLogin } from '@/utils/loginGate'
import { $back } from '@/utils/navigation'
import { rememberChat } from '@/utils/openChat'
import { hasMorePages, usePagedList } from '@/utils/pagedList'
import { accepted, dataOf, ofSameMember, rowsOf, sayNothing } from '@/utils/request'
import { ryxStatEvent } from '@/utils/stat'
import { addressSaying, readMessage, type Content, type OutgoingMessage } from '../content'
import { mergeCards, rowsOf as messagesOf, type Row } from './conversation'
import { footprintThing, orderThing, useSideRows, useSideSheet, type SideList } from './sideLists'
import type { Taps, Tool } from './taps'
import { useConversation, type Chat, type ConnectBaseData } from './useConversation'

const CHANGED_CARD = memberStorage('saveUpdateAddressMsg')
const CHOSEN_ADDRESS = memberStorage('chatUpdateAddress')
const SETTINGS = 'basic_site_phone,platform_customer_service_name,platform_customer_service_logo'
const ENTRIES: Record<string, string> = {
  chat_list: '从聊天列表页进入',
  order: '从订单详情页进入',
  store: '从网店详情页进入',
  goods: '从商品详情页进入',
}

/** Finds the partner in the page's query. In platform chats from the message centre, `vid` is a user, not a shop. */
function partnerOf(
  { vid = '', sellerStoreId = '', sourceStoreId, receiveRole, fromlist, vName }: Query,
  stored: ChatBaseInfo,
) {
  const hasShop = !!Number(vid) && receiveRole !== 'admin'
  const isShop = hasShop && !sourceStoreId
  const shopId = isShop ? vid : sellerStoreId
  const isFromList = !!Number(fromlist)
  // After a reload, `stored` may belong to another chat that was opened on top of this one.
  const identity =
    isFromList || !stored.storeId || String(stored.storeId) === vid ? stored : { memberId: stored.memberId }
  const record = {
    applicationType: 5,
    storeId: receiveRole === 'admin' ? 0 : receiveRole === 'vendor' ? shopId : identity.storeId || vid,
    role: 'member',
    chatRole: receiveRole || (Number(vid) ? 'vendor' : 'admin'),
    chatUserId: vid,
    isNeedAssign: 1,
    sourceUrl: `APP:${ENTRIES[identity.source ?? ''] ?? ''}`,
    ...(sourceStoreId && { sourceStoreId }),
  } satisfies ConnectBaseData
  // Never take a shop's name from the query, because a manipulated link could give a shop the platform's name.
  const nameInList = record.chatRole === 'admin' ? safeDecode(vName) : ''
  const name = isFromList ? nameInList : String(identity.storeId ?? '') === vid && identity.storeName
  return { hasShop, isShop, shopId: receiveRole === 'admin' ? '' : shopId, isFromList, identity, record, name }
}

const receiverOf = ({ receiverName, receiverAreaInfo, receiverAddress, receiverMobile }: Content) =>
  [receiverName, receiverAreaInfo, receiverAddress, receiverMobile].join()

/** Lets the member change or confirm the delivery address on an address card of the shop. */
function useAddressCards(shopId: string, { talk, state, send }: Chat) {
  const page = usePage()
  // After a reload of the app, the address list may still be open on top of this page.
  let isChanging = !!page.above?.query.fromChat

  /** Whether a newer address card of the order has another address. Cards that are still being sent count, too. */
  function isOutdated({ orderSn, ...card }: Content) {
    const cards = [...messagesOf(talk), ...state.lost, ...state.pending].filter(
      ({ kind, content }) => kind === 'address' && content.orderSn === orderSn,
    )
    const isOld = cards.length > 0 && receiverOf(cards.at(-1)!.content) !== receiverOf(card)
    if (isOld) toast('订单信息已更新，请以最新的一条为准')
    return isOld
  }

  page.on('show', async () => {
    const [address, card] = [storage.get<OrderAddress>(CHOSEN_ADDRESS), storage.get<ChatMessage>(CHANGED_CARD)]
    if (!isChanging || !address || !card) return
    const changed = addressSaying({
      ...readMessage(card).content,
      receiverName: address.memberName,
      receiverAreaInfo: address.addressAll,
      receiverAddress: address.detailAddress,
      receiverMobile: address.telMobile,
    })
    // Sent in the shop's name, so that the new card asks the member for a confirmation again.
    const fields: OutgoingMessage['fields'] = ({ userId, chatUserId }) => ({
      ...{ sendUserId: chatUserId, sendRole: 'vendor', sendStoreId: shopId },
      ...{ receiveUserId: userId, receiveRole: 'member', confirmState: 0 },
    })
    isChanging = false
    if (!(await send({ ...changed, fields }))) isChanging = true
  })

  return {
    changeAddress({ message, content: { orderSn } }: Row) {
      if (!requireLogin()) return
      isChanging = true
      storage.remove(CHOSEN_ADDRESS)
      storage.set(CHANGED_CARD, message)
      router.navigate({ path: '/expackage/address/list', query: { source: 2, orderSn, fromChat: 1 } })
    },
    async confirmAddress({ content }: Row) {
      if (isOutdated(content)) return
      if (!(await modal({ title: '温馨提示', content: '收货地址信息已经确认无误？' })) || isOutdated(content)) return
      const fields = () => ({ receiveRole: 'vendor', receiveStoreId: shopId, confirmState: 1 })
      await send({ ...addressSaying(content), fields })
    },
  }
}

function useQuestions(storeId: string) {
  const isOpen = ref(false)
  const list = usePagedList(chatProblemList, {
    query: () => ({ storeId }),
    immediate: false,
    onBottom: false,
    read: ({ list, pagination }) => ({
      rows: (list ?? []).filter(({ isShow }) => Number(isShow) === 1),
      hasMore: hasMorePages(pagination),
    }),
  })

  /** Opens the questions. Each further opening adds the next page or, if there is only one, reloads it. */
  function open() {
    if (!requireLogin()) return false
    isOpen.value = true
    if (list.state === 'first_loading' || (list.state === 'no_more_data' && list.pages.length === 1))
      void list.reload({ keep: true })
    else void list.more()
  }

  return reactive({ isOpen, list, open })
}

function useBuyerLists(storeId: string, goodsOf?: string) {
  const searched = reactive({ key: '' })
  const lists: SideList[] = [
    {
      label: '我的订单',
      emptyText: '暂无订单数据',
      list: useSideRows((paging) => myOrders({ ...paging, storeId, orderSn: searched.key }), orderThing),
      searched,
    },
    {
      label: '我的足迹',
      emptyText: '暂无足迹数据',
      list: useSideRows((paging) => myFootprint({ ...paging, storeId }), footprintThing),
    },
    {
      label: '网店好物',
      emptyText: '暂无商品数据',
      list: useSideRows(
        (paging) => goodsGoodsList({ ...paging, storeId: goodsOf, sort: 7 }),
        ({ defaultProductId, goodsImage, goodsName, goodsPrice }) => ({
          productId: defaultProductId,
          goodsImage,
          goodsName,
          goodsPrice: goodsPrice ?? undefined,
        }),
      ),
    },
  ]
  return useSideSheet(goodsOf ? lists : lists.slice(0, 2))
}

const taps = (shopId: string): Taps => ({
  ownAvatar: () => requireLogin() && router.navigate('/user_middle/user/info'),
  peerAvatar: () => shopId && router.navigate({ path: '/standard/store/shopHomePage', query: { vid: shopId } }),
  goods({ content: { productId = '' } }) {
    const host = hostRecord()
    if (host) appEvent.goGoodsDetail(host, productId)
    else router.navigate({ path: '/standard/product/detail', query: { productId } })
  },
  order({ content: { orderSn = '' } }) {
    if (!requireLogin()) return
    const host = hostRecord()
    if (host) appEvent.goOrderDetail(host, orderSn)
    else router.navigate({ path: '/expackage/order/detail', query: { orderSn } })
  },
})

/** The member's side of a chat with a shop or the platform. */
export function useBuyerChat() {
  const page = usePage()
  const store = useStore()
  const { vid, receiveRole } = page.query
  const { hasShop, isShop, shopId, isFromList, identity, record, name } = partnerOf(page.query, {
    ...store.chatBaseInfo,
  })

  async function memberId() {
    if (!session.member && !hostRecord()) return identity.memberId || session.login?.memberId
    const member = await ofSameMember(dataOf(memberGetInfo()))
    // The count is not used, but the chat connects only if this request succeeds.
    await ofSameMember(accepted(chatUnReadMsgNum()))
    store.setUserCenterData(member)
    const { memberId, memberName, memberNickName, memberAvatar } = member
    Object.assign(store.chatBaseInfo, { memberId, memberName, memberNickName, memberAvatar })
    return memberId
  }

  const chat: Chat = useConversation({
    role: 'member',
    partner: shopId,
    identify: async () => ({ ...record, userId: await memberId() }),
    history: (msgId) => chatMsgLog({ storeId: shopId, msgId }),
    subject: isFromList ? undefined : [identity, 'goodsImage'],
    sendFields: ({ storeId }) => (receiveRole === 'admin' ? {} : { receiveStoreId: storeId }),
    onRow: (row) => row.kind === 'address' && mergeCards(chat.talk, row),
  })
  const cardTaps = useAddressCards(shopId, chat)
  const sheet = useBuyerLists(shopId, hasShop ? vid : undefined)
  const questions = useQuestions(shopId)
  const settings = useLoad(() => rowsOf(settingGetSettings({ names: SETTINGS })), {
    immediate: hasShop,
    report: sayNothing,
  })

  async function sendPicture(from: 'album' | 'camera') {
    const permission = from === 'album' ? 'READ_EXTERNAL_STORAGE' : 'CAMERA'
    return requireLogin() && (await store.requestPermissions(permission)) === 1 && !!(await chat.sendPicture(from))
  }

  const [orders, footprint, goods] = sheet.lists
  const report = () => router.navigate({ path: '/report/index/index', query: { id: hasShop ? vid : 0, type: 'store' } })
  const tools: Tool[] = [
    { text: '相册', icon: 'photo-o', run: () => sendPicture('album') },
    { text: '拍摄', icon: 'photograph', run: () => sendPicture('camera') },
    { text: '订单', icon: 'orders-o', run: () => sheet.open(orders) },
    { text: '足迹', icon: 'clock-o', run: () => sheet.open(footprint) },
    ...(goods ? [{ text: '好物', icon: 'bag-o', run: () => sheet.open(goods) }] : []),
    { text: '常见问题', icon: 'question-o', run: questions.open },
    { text: '举报', icon: 'warning-o', run: report },
  ]

  function toPlatform() {
    const [, name, logo] = settings.data ?? []
    rememberChat({ storeId: 0, storeName: name ?? '', storeLogo: logo ?? '' })
    router.redirect({ path: '/standard/chat/detail', query: { vid: 0, sourceStoreId: vid } })
  }

  if (name) page.setTitle(name)
  page.opener.on('shopName', (known) => page.setTitle(known))
  useLoad(() => dataOf(storeDetail({ storeId: record.storeId })), {
    immediate: record.chatRole !== 'admin',
    report: sayNothing,
    onLoad: ({ storeName }) => page.setTitle(storeName),
  })
  ryxStatEvent({ behaviorType: 'spv', storeId: vid })

  // A host app opens the chat first, and passes the goods to offer with its login. Reopen the chat to show them, but not
  // for each renewed login. The event comes just before the store has the goods.
  bus.on('store_token_set_over', async () => {
    await nextTick()
    const { storeId, showData = {} } = store.chatBaseInfo
    const isNew = JSON.stringify(showData) !== JSON.stringify(identity.showData ?? {})
    if (isNew && page.isTop && !isFromList && String(storeId) === vid) router.redirect(page)
  })

  const screen = {
    chat,
    sheet,
    tools,
    taps: { ...taps(shopId), ...cardTaps },
    back: isFromList ? $back : toHostOrBack,
  }
  return { screen, questions, toPlatform: isShop ? toPlatform : undefined }
}
