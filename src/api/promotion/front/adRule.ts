/*
 * Reads the rule text for ads, either the global one, which may be null, or that of a fair.
 */
import { get } from '@/api/call'
import type { Id } from '@/utils/types'

export interface AdRule {
  title?: string | null
  /** Plain text or HTML. */
  content?: string | null
  /**
   * May be a boolean or a number, so `=== true` would miss 1.
   */
  visible?: boolean | number
  autoPopup?: boolean
}

export const adRuleGlobal = get('v3/promotion/front/adRule/global')<void, AdRule | null>
export const adRuleFair = get('v3/promotion/front/adRule/fair')<{ fairId?: Id; miniAppId?: string }, AdRule>
