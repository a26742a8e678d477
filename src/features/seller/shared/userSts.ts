/*
 * Looks up what a seller account's status code means for the page: its label, the actions on offer
 * and a possible prompt. The code is turned into a string first, so 0 and '0' find the same entry.
 */
import type { LcgAccount } from '@/api/seller/seller/lcgAccount'

/**
 * No table entry holds 'approval': `promptOf` returns it for status 0 with `popState` 1.
 */
export type Prompt = 'register' | 'review' | 'refusal' | 'approval'
export type AccountAction = 'register' | 'close' | 'resetPassword' | 'edit' | 'view'

interface Status {
  text: string
  actions: AccountAction[]
  /** Hides the tab of balances and withdrawals. */
  noMoney?: true
  prompt?: Prompt
}

const STATUSES: Record<string, Status | undefined> = {
  '': { text: '', actions: ['register'], noMoney: true, prompt: 'register' },
  0: { text: '正常', actions: ['close', 'resetPassword', 'edit', 'view'] },
  1: { text: '锁定', actions: ['edit', 'view'] },
  2: { text: '冻结', actions: ['edit', 'view'] },
  3: { text: '待激活', actions: ['view'], noMoney: true, prompt: 'review' },
  4: { text: '待注销', actions: ['close', 'view'] },
  5: { text: '已注销', actions: ['register', 'view'], prompt: 'register' },
  6: { text: '审批拒绝', actions: ['register', 'view'], noMoney: true, prompt: 'refusal' },
  8: { text: '预开立', actions: ['view'] },
  9: { text: '信息变更待审核', actions: ['view'] },
}

/**
 * A null or undefined status becomes '', the entry that offers registration.
 */
export const statusCode = (userSts: LcgAccount['userSts']) => String(userSts ?? '')

/**
 * A code without an entry, such as 7, gets an empty label and just 'view', so callers always
 * receive a status.
 */
export const statusOf = (userSts: LcgAccount['userSts']): Status =>
  STATUSES[statusCode(userSts)] ?? { text: '', actions: ['view'] }

/** Returns the message that the seller must see about the depository account, if any. */
export const promptOf = ({ userSts, popState }: LcgAccount) =>
  statusCode(userSts) === '0' && Number(popState) === 1 ? 'approval' : statusOf(userSts).prompt
