import { computed, reactive, ref } from 'vue'
import type { CashAccount } from '@/api/member/front/memberCash'
import { usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { isOutcomeUnknown, reportFailure, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/types'
import { isOn } from '../rules'
import { bindAlipay, bindWechat, loadAccounts } from './accounts'
import { ALIPAY, WECHAT } from './rules'

export type AccountChoice = ReturnType<typeof useAccountChoice>

/** Choice of the account for a withdrawal. A tap only marks an account in the popup, "确定" chooses it. */
export function useAccountChoice() {
  const page = usePage()
  const wechatOn = isOn(page.query.withdraw_wxpay_is_enable)
  const alipayOn = isOn(page.query.withdraw_alipay_is_enable)
  const isOpen = ref(false)
  const markedId = ref<Id>()
  const chosenId = ref<Id>()
  /** Whether an Alipay account was just added or replaced. It is chosen as soon as the list has reloaded. */
  let choosesAlipay = false

  const accounts = useLoad(() => loadAccounts(100), {
    onShow: true,
    onLoad(all) {
      const bound = choosesAlipay && all.find(({ accountCode }) => accountCode === ALIPAY)
      choosesAlipay = false
      if (!bound) return
      markedId.value = chosenId.value = bound.accountId
      isOpen.value = false
    },
    report(failure) {
      choosesAlipay = false
      sayNothing(failure)
    },
  })

  const rows = computed(() => accounts.data?.filter(({ accountCode }) => wechatOn || accountCode !== WECHAT) ?? [])
  const rowOf = (id?: Id) => rows.value.find(({ accountId }) => accountId === id)
  const forget = () => (markedId.value = chosenId.value = undefined)
  /** Reloads the accounts. The old rows disappear at once, because one of them may have been replaced. */
  const listAnew = () => accounts.reload({ keep: false })

  function confirm() {
    if (!rowOf(markedId.value)) return toast('请选择提现账号')
    chosenId.value = markedId.value
    isOpen.value = false
  }

  const bind = useSubmit(
    async (kind: string, replaced?: CashAccount) => {
      if (kind === WECHAT) {
        if (replaced) forget()
        await bindWechat(page, replaced?.accountId)
      } else {
        await bindAlipay(page, !!replaced)
        forget()
        choosesAlipay = true
      }
      await listAnew()
    },
    {
      report(failure) {
        reportFailure(failure)
        if (!isOutcomeUnknown(failure)) return
        forget()
        void listAnew()
      },
    },
  )

  const chosen = computed(() => rowOf(chosenId.value))
  return reactive({ wechatOn, alipayOn, isOpen, accounts, rows, markedId, chosen, confirm, bind })
}
