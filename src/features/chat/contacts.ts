import type { ChatContact, ChatRole } from '@/api/helpdesk/front/chat'
import { serverNow } from '@/platform/serverTime'
import { parseTime } from '@/utils/countdown'
import { Format } from '@/utils/dates'
import type { Id } from '@/utils/types'

const endOf = (row: ChatContact, end: 'send' | 'receive') => ({
  role: row[`${end}UserType`],
  id: row[`${end}UserId`] ?? '',
  name: row[`${end}UserName`] ?? '',
  avatar: row[`${end}UserAvatar`] ?? '',
  storeId: row[`${end}UserStoreId`] ?? '',
  storeName: row[`${end}UserStoreName`] ?? '',
})

/** Finds the sender or receiver of the row's last message by role. If both have one of the roles, returns `first`. */
const endWith = (row: ChatContact, first: 'send' | 'receive', ...roles: ChatRole[]) =>
  [endOf(row, first), endOf(row, first === 'send' ? 'receive' : 'send')].find(({ role }) => roles.includes(role))

/** Returns the partner that the member sees in the row: a shop or the platform's customer service. */
export const shownPartner = (row: ChatContact) => endWith(row, 'send', 'vendor', 'admin')

export function conversationQuery(row: ChatContact) {
  const [admin, shop] = [endWith(row, 'send', 'admin'), endWith(row, 'send', 'vendor')]
  const storeId = shop?.storeId ?? ''
  const { name, ...partner } = admin
    ? { vid: admin.id, name: admin.name, receiveRole: 'admin' }
    : { vid: storeId, name: shop?.storeName ?? '', receiveRole: shop?.role ?? '', sellerStoreId: storeId }
  return { ...partner, vName: encodeURIComponent(name), fromlist: 1 }
}

export function contactToDelete(row: ChatContact) {
  const partner = endWith(row, 'receive', 'admin', 'vendor')
  return { chatStoreId: partner?.storeId ?? '', chatRole: partner?.role ?? '' }
}

/** Replaces the shop's row. A new shop gets a row at the top. */
export function withContact(rows: ChatContact[], changed: ChatContact) {
  const known = rows.find(({ storeId }) => storeId === changed.storeId)
  return known ? rows.map((row) => (row === known ? changed : row)) : [changed, ...rows]
}

export function withUnread(rows: ChatContact[], storeId: Id, receiveMsgNumber: number) {
  const found = rows.filter((row) => String(row.storeId) === String(storeId))
  return found.length === 1 ? rows.map((row) => (row === found[0] ? { ...row, receiveMsgNumber } : row)) : rows
}

export const cappedCount = (count: number) => (count >= 99 ? '99+' : count > 0 ? String(count) : '')

/** Returns the partner that the shop sees in the row: a member or the platform's customer service. */
export function windowPartner(row: ChatContact) {
  if (row.sendUserType === 'vendor') return endOf(row, 'receive')
  return row.receiveUserType === 'vendor' ? endOf(row, 'send') : undefined
}

export function windowPeer(row: ChatContact) {
  const [member, admin] = [endWith(row, 'receive', 'member'), endWith(row, 'receive', 'admin')]
  return member ? { memberId: member.id, chatName: member.name } : { pt_id: admin?.id, chatName: admin?.name }
}

const DAY_MS = 86_400_000

export function windowTime(addTime: string, now = serverNow()) {
  const then = new Date(parseTime(addTime))
  const days = Math.floor((then.getTime() - now) / DAY_MS)
  if (!days) return ''
  if (Math.abs(days) > 1) return `${Math.abs(days + 1)}天前`
  return then.toDateString() === new Date(now).toDateString() ? Format(then, 'hh:mm') : '1天前'
}
