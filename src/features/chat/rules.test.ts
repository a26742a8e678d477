/*
 * Checks the pure rules for contact rows and message contents, without a page, a server or a
 * socket. Rows are built from a sender and a receiver role, so the same conversation can be tested
 * with the last message from either side. The times are compared with a fixed "now".
 */
import { expect, test } from 'vitest'
import type { ChatContact } from '@/api/helpdesk/front/chat'
import { emojiPath } from '@/utils/content'
import {
  cappedCount,
  contactToDelete,
  conversationQuery,
  shownPartner,
  windowPeer,
  windowTime,
  withContact,
  withUnread,
} from './contacts'
import { pictureBox, previewOf, textSaying } from './content'

test('HTML in typed text is escaped, and emoticon codes become pictures', () => {
  // Escaping runs before the emoticon codes are replaced, otherwise the quotes of the inserted
  // image tag would be escaped too. "[abc]" is no known title and stays text.
  expect(textSaying('<b>"好"&[微笑][abc]').content.content).toBe(
    `&lt;b&gt;&quot;好&quot;&amp;<img src="${emojiPath}emo_13.gif" alt="img">[abc]`,
  )
})

// Covers types given as number and as string. In the second row, entities are decoded exactly
// once: "&amp;lt;" becomes "&lt;", not "<". Questions and unknown types have no label, and a text
// whose `content` is no string is unreadable, so all of these give an empty preview.
test.each([
  [1, '{"content":"你好<img src=\\"a\\" alt=\\"img\\">"}', '你好[表情]'],
  ['1', '{"content":"<div class=\\"a\\">一<br/>二</div>&lt;b&gt;&amp;lt;"}', '一二<b>&lt;'],
  ['2', '{}', '[图片]'],
  [6, '{}', '[地址消息]'],
  ['5', '{"content":"问"}', ''],
  ['1', 'no JSON', ''],
  ['1', 'null', ''],
  ['1', '{"content":7}', ''],
  ['9', '{}', ''],
])('a last message of type %s with the content %s is listed as "%s"', (msgType, msgContent, preview) => {
  expect(previewOf({ msgType, msgContent })).toBe(preview)
})

// A width above 300 is scaled down with its height: 400 * 300 / 600 = 200. Smaller pictures keep
// their size, and a missing size gives a square.
test.each([
  [600, 400, { width: 300, height: 200 }],
  ['200', '100', { width: 200, height: 100 }],
  [undefined, undefined, { width: 300, height: 300 }],
])('a picture of width %s and height %s is shown as %o', (width, height, box) =>
  expect(pictureBox({ pic: 'a', width, height })).toEqual(box),
)

/**
 * The shop's user id 51 and store id 12 differ on purpose, so a mix-up of the two fails the tests.
 */
const ENDS = {
  member: { Type: 'member', Id: 7, Name: '秋月' },
  vendor: { Type: 'vendor', Id: 51, Name: 'seller51', StoreId: 12, StoreName: '果&茶' },
  admin: { Type: 'admin', Id: 9, Name: '小周', StoreId: 0, StoreName: '平台' },
}
/**
 * Prefixes the keys with the side, for example `sendUserId` or `receiveUserStoreName`.
 */
const end = (side: string, role: keyof typeof ENDS) =>
  Object.entries(ENDS[role]).map(([key, value]) => [`${side}User${key}`, value])
const contact = (from: keyof typeof ENDS, to: keyof typeof ENDS) =>
  Object.fromEntries([...end('send', from), ...end('receive', to)]) as ChatContact

test('a conversation has the same partner, whoever sent the last message', () => {
  for (const row of [contact('member', 'vendor'), contact('vendor', 'member')]) {
    expect(shownPartner(row)?.storeName).toBe('果&茶')
    expect(conversationQuery(row)).toEqual({
      vid: 12,
      sellerStoreId: 12,
      receiveRole: 'vendor',
      vName: encodeURIComponent('果&茶'),
      fromlist: 1,
    })
    expect(contactToDelete(row)).toEqual({ chatStoreId: 12, chatRole: 'vendor' })
    expect(windowPeer(row)).toEqual({ memberId: 7, chatName: '秋月' })
  }
  // For customer service, `vid` is the user id 9, not the store id 0, and there is no
  // `sellerStoreId`.
  expect(conversationQuery(contact('member', 'admin'))).toEqual({
    vid: 9,
    receiveRole: 'admin',
    vName: encodeURIComponent('小周'),
    fromlist: 1,
  })
  expect(windowPeer(contact('vendor', 'admin'))).toEqual({ pt_id: 9, chatName: '小周' })
})

test('live updates replace or add a row; the unread count of a shop with two rows is ignored', () => {
  const row = (storeId: number | string, receiveMsgNumber = 0) => ({ storeId, receiveMsgNumber }) as ChatContact
  const rows = [row(1), row(2)]
  expect(withContact(rows, row(2, 5))).toEqual([row(1), row(2, 5)])
  // `withContact` compares ids strictly, so the string '2' is a new shop beside the number 2,
  // whereas `withUnread` below compares them as strings.
  expect(withContact(rows, row('2'))).toEqual([row('2'), ...rows])
  expect(withUnread(rows, '2', 3)).toEqual([row(1), row(2, 3)])
  expect(withUnread([...rows, row('2')], 2, 3)).toEqual([...rows, row('2')])
  expect([0, 98, 99].map(cappedCount)).toEqual(['', '98', '99+'])
})

// Days are rounded down, so past times are negative: 30 hours ago is -1.25, rounded to -2, and
// shows |-2 + 1| = 1 day. 50 hours ago gives -3 and shows 2 days. For -1, the calendar date
// decides between the clock time and one day.
test.each([
  ['2026-03-10 09:05:00', '09:05'],
  ['2026-03-09 23:50:00', '1天前'],
  ['2026-03-09 04:00:00', '1天前'],
  ['2026-03-08 08:00:00', '2天前'],
  ['2026-03-10 10:00:00', ''],
  ['', ''],
])('at ten o’clock, a last message from %s shows the time "%s"', (time, text) =>
  expect(windowTime(time, new Date(2026, 2, 10, 10).getTime())).toBe(text),
)
