import { toast } from '@/platform/ui'

const SPECIAL = /[`~!@#$%^&*()_+<>?:"{},./;'[\]·！\uFFE5（—）：；“”‘、，|《。》？【】]/

/** What the account field keeps when the reader leaves it. */
export function checkedAccount(account: string): string {
  if (!SPECIAL.test(account)) return account
  toast('名称不能包含特殊字符.')
  return ''
}
