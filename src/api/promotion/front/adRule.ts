import { get } from '@/api/call'

export interface AdRule {
  title?: string | null
  /** Plain or with markup. */
  content?: string | null
  visible?: boolean | number
}

export const adRuleGlobal = get('v3/promotion/front/adRule/global')<void, AdRule | null>
