/*
 * Gives each state of an application its text, colour and sign; a number without an entry yields
 * `undefined`, which callers must handle.
 */
import type { Tone } from '@/components/controls/types'

export const UNDECIDED = 1

export const APPLICATION_STATES: Record<
  number,
  { text: string; tone: Tone; sign: 'waiting' | 'success' | 'failure' } | undefined
> = {
  [UNDECIDED]: { text: '待审核', tone: 'blue', sign: 'waiting' },
  2: { text: '已通过', tone: 'green', sign: 'success' },
  3: { text: '未通过', tone: 'red', sign: 'failure' },
}
