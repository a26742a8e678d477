/*
 * Loads a bill, its orders and a setting, and leads through the confirmation in steps. `check`
 * looks at the depository account, unless the setting turns that off, and hands over to
 * checkAccounts. That either opens the page for adding an account or sets `asking`, and `confirm`
 * then sends the confirmation and leaves the page.
 */
import { ref } from 'vue'
import { lcgAccountGetAccountDetail } from '@/api/seller/seller/lcgAccount'
import {
  billOrderBindList,
  mobileBillAccountAuditGetLatest,
  mobileBillConfirm,
  mobileBillDetail,
} from '@/api/system/seller/bill'
import { mobileSettingGetSettingList } from '@/api/system/seller/setting'
import { knownShop } from '@/features/seller/shared/shop'
import { promptOf, type Prompt } from '@/features/seller/shared/userSts'
import { router, usePage } from '@/platform/page'
import { serverNow } from '@/platform/serverTime'
import { toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { duplicateGuard } from '@/utils/duplicateGuard'
import { accepted, dataOf, reportBriefly, reportRefusal, rowsOf, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { countTime, passesDepository } from './rules'

export function useBill() {
  const page = usePage()
  const { id: billId, billSn } = page.requireQuery('id', 'billSn')
  const prompt = ref<Prompt>()
  const asking = ref(false)

  const confirmation = duplicateGuard('confirmBill', billId)
  const bill = useLoad(
    async () => {
      const record = await dataOf(mobileBillDetail({ billId }))
      // The remaining time becomes a moment on serverNow()'s clock. The test is for undefined, not
      // for a falsy value, because 0 means that the countdown has ended.
      const left = countTime(record)
      return { ...record, until: left === undefined ? undefined : serverNow() + left }
    },
    { report: reportRefusal },
  )
  const orders = useLoad(() => rowsOf(billOrderBindList({ billSn })), {
    report: reportRefusal,
  })
  const setting = useLoad(() => rowsOf(mobileSettingGetSettingList({ str: 'lcg_button' })), { report: sayNothing })

  const checkAccounts = useSubmit(
    async () => {
      // The store's id comes from the loaded bill, so the bill has to be there before this runs.
      const { storeId } = bill.data!
      const { popState } = await dataOf(mobileBillAccountAuditGetLatest({ storeId }))
      // The page may have been closed during the request, and navigating then would pull the user
      // away from elsewhere.
      if (page.closed) return
      if (Number(popState)) router.navigate({ path: '/seller_account/index/new_add_account', query: { storeId } })
      else asking.value = true
    },
    { report: reportBriefly },
  )

  const check = useSubmit(
    async () => {
      // The setting's load fails silently. A missing value becomes 'undefined', not '0', so the
      // depository check still takes place.
      if (String(setting.data?.[0]?.value) === '0') return checkAccounts()
      const shop = await knownShop()
      const platRoleID = Number(shop.enterType) === 1 ? '100' : '003'
      const account = await dataOf(lcgAccountGetAccountDetail({ storeId: shop.storeId, platRoleID }), {})
      // Set before the decision below, because some account states show a message and still let
      // the user go on.
      prompt.value = promptOf(account)
      if (passesDepository(account)) await checkAccounts()
    },
    { report: reportBriefly },
  )

  const confirm = useSubmit(
    async () => {
      // The question closes before the request, so after a failure the user has to start again
      // from a check.
      asking.value = false
      const { msg } = await confirmation.send(() => page.wait(accepted(mobileBillConfirm({ billId }))))
      toast(msg)
      return page.leave(undefined, 0)
    },
    { report: reportBriefly },
  )

  return { bill, orders, prompt, asking, check, checkAccounts, confirm }
}
