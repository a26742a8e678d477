/*
 * Drives the shop's conversation list: a paged list filtered by the chosen tab, and a separate
 * poll that writes unread counts onto the tabs. The list loads on show, on pull-down and, inside a
 * host app, once the store token is reported as set. Rows and the settings entry open through one
 * helper that picks the host app or the router.
 */
import { shallowRef } from 'vue'
import type { ChatContact, ChatRole } from '@/api/helpdesk/front/chat'
import { chatReceiveMsgNumberList, chatWindowList } from '@/api/helpdesk/seller/chat'
import { bus, formatAddress, parseAddress, router, usePage, type Address } from '@/platform/page'
import { storage } from '@/platform/storage'
import appEvent, { hostRecord } from '@/utils/app-event'
import { sellerChatQuery } from '@/utils/openChat'
import { useLoad, type Load } from '@/utils/load'
import { usePagedList, type Paging } from '@/utils/pagedList'
import { dataOf, Refusal, reportRefusal } from '@/utils/request'
import { windowPeer } from '../contacts'

type Filter = ChatRole | ''

const POLL_MS = 10_000

/** Opens a page of the customer service desk (客服中心). A host app shows each page in its own web view. */
function openDeskPage(address: Address) {
  const host = hostRecord()
  // The host gets an absolute URL, so the origin is put before the formatted address.
  if (host) appEvent.goChatDetail(host, location.origin + formatAddress(parseAddress(address)))
  else router.navigate(address)
}

export const toSet = () => openDeskPage('/seller_im/set')
export const toChat = (row: ChatContact) =>
  openDeskPage({ path: '/seller_im/chatDetail', query: sellerChatQuery(windowPeer(row)) })

async function windowPage(asked: Paging & { chatUserType: Filter }) {
  const answer = await chatWindowList(asked)
  // An answer without `data` counts as a refusal, while a `null` passes this check.
  if (answer?.data === undefined) throw new Refusal(answer)
  return answer
}

/** Loads the shop's conversations for each tab, with the unread counts. */
export function useWindows() {
  const page = usePage()
  const isInHost = !!hostRecord()
  const chatUserType = shallowRef<Filter>('')
  const tabs = shallowRef<{ label: string; value: Filter; msgCount?: number }[]>([
    { label: '全部', value: '' },
    { label: '用户', value: 'member' },
    { label: '平台客服', value: 'admin' },
  ])
  const list = usePagedList(windowPage, {
    query: () => ({ chatUserType: chatUserType.value }),
    immediate: false,
    // `hasMore` looks at the raw rows, so a page that holds nothing but empty rows does not end
    // the list.
    read: (rows) => ({ rows: rows.filter(Boolean), hasMore: rows.length > 0 }),
  })

  let endWait = () => {}
  /** Polls the unread counts until the backend refuses. */
  const unread: Load = useLoad(() => dataOf(chatReceiveMsgNumberList()), {
    renews: true,
    report: reportRefusal,
    onLoad(counts) {
      // The counts are keyed by tab label. A tab without a key disappears and stays away, because
      // the next poll filters the shortened list.
      tabs.value = tabs.value
        .filter(({ label }) => label in counts)
        .map((tab) => ({ ...tab, msgCount: counts[tab.label] }))
      // Cancels the earlier timer, so that two loads in a row do not leave two polling chains.
      endWait()
      endWait = page.timeout(unread.reload, POLL_MS)
    },
  })
  if (isInHost) bus.on('store_token_set_over', ({ isSetStoreToken }) => isSetStoreToken && list.reload())
  // Inside a host app the store token may not be there yet. The list is then emptied, and the
  // event above loads it.
  page.on('show', () => (isInHost && !storage.get('STORE_ACCESS_TOKEN') ? list.reset() : list.reload()))
  page.on('pullDown', () => list.reload())

  return { isInHost, tabs, chatUserType, list }
}
