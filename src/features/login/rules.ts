import { toast } from '@/platform/ui'
import { isMobile } from '@/utils/checks'

const SPECIAL = /[`~!@#$%^&*()_+<>?:"{},./;'[\]·！\uFFE5（—）：；“”‘、，|《。》？【】]/

/** What the account field keeps when the reader leaves it. */
export function checkedAccount(account: string): string {
  // Phones fill in mobile numbers with blanks and marks of direction.
  const mobile = account.replace(/[\s\u202a-\u202e]/g, '')
  if (isMobile(mobile)) return mobile
  if (!SPECIAL.test(account)) return account
  toast('名称不能包含特殊字符.')
  return ''
}
