/*
 * Puts new messages at the front of the shared `lyMessages` list and counts a member's unread ones
 * by category. The counts are worked out again at each call, so a change of `readStatus` shows up
 * without further work.
 */
import type { Category, Unread } from '@/api/zozorazor/records'
import { timeText } from '../../core'
import type { World } from '../../world'
import { rowsOf } from './accounts'
import type { LyAccount } from './records'

export interface Note {
  category: Category
  title: string
  content: string
  /** Page that the message opens, with its query. Needs the full path, such as `/ly/weekly/index`. */
  actionPath?: string
}

export function writeMessage(world: World, memberId: number, note: Note, at = Date.now()) {
  const message = { notifyId: world.newId(), memberId, createTime: timeText(at), readStatus: 0, ...note }
  // The new message goes first whatever `at` says, so a caller that writes past messages must
  // start with the oldest.
  world.lyMessages.unshift(message)
  return message
}

export function unreadOf(world: World, account: LyAccount): Unread {
  const unread = rowsOf(account, world.lyMessages).filter(({ readStatus }) => !readStatus)
  const count = (category: Category) => unread.filter((message) => message.category === category).length
  return { all: unread.length, match: count('match'), order: count('order'), system: count('system') }
}
