/*
 * Maps an application's review state to the labels, icon and colour it is shown with.
 */
import type { ApplicationRow } from '@/api/school/front/voteApplication'

export const REJECTED = 3

const STATES = {
  1: { label: '待审核', title: '等待平台审核', sign: 'waiting', icon: 'clock', tone: 'blue' },
  2: { label: '审核通过', title: '审核通过', sign: 'success', icon: 'checked', tone: 'green' },
  [REJECTED]: { label: '审核不通过', title: '审核不通过', sign: 'failure', icon: 'clear', tone: 'red' },
} as const

/**
 * A `downReason` wins over any state, and an unknown state is shown as 1.
 */
export const reviewOf = ({ applyState, downReason }: Pick<ApplicationRow, 'applyState' | 'downReason'>) =>
  downReason
    ? { ...STATES[REJECTED], label: '已下架', title: '已下架' }
    : (STATES[applyState as keyof typeof STATES] ?? STATES[1])
