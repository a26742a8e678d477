import { unspaced } from '@/components/forms/cleaning'
import { toast } from '@/platform/ui'
import { isMobile } from '@/utils/checks'

const SPECIAL = /[`~!@#$%^&*()_+<>?:"{},./;'[\]·！\uFFE5（—）：；“”‘、，|《。》？【】]/

/** Corrects the account when its field loses the focus. Returns an empty string if it has special characters. */
export function checkedAccount(account: string): string {
  const mobile = unspaced(account)
  if (isMobile(mobile)) return mobile
  if (!SPECIAL.test(account)) return account
  toast('名称不能包含特殊字符.')
  return ''
}
