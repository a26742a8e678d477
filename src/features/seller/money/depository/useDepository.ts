/*
 * Drives a seller's depository account, from loading it to opening, editing or closing it. Loading
 * the account comes first: its `onLoad` stores the record and then starts the remittance, card and
 * balance requests, which need the account's `mbrCode`. The cards and edit options are computed
 * from those results. `act` runs an action by name; registering and editing through it open a
 * sheet, and the `register` and `edit` submits then upload documents and hand their ids over.
 * `holder` and `markUrl` carry values between these steps.
 */
import { computed, ref } from 'vue'
import { commonUploadLcgImg, pdfMark } from '@/api/oss/bankFiles'
import {
  lcgAccountGetAccountDetail,
  lcgAccountQueryBalance,
  lcgAccountQueryBank,
  lcgAccountQueryRemittance,
  type LcgAccount,
} from '@/api/seller/seller/lcgAccount'
import { mobileFlowCheckEditLcgSeller } from '@/api/seller/seller/withdrawal'
import { handOff, TRANSACTIONS } from '@/features/seller/shared/depository'
import { knownShop } from '@/features/seller/shared/shop'
import { statusCode, type AccountAction } from '@/features/seller/shared/userSts'
import { router, usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import { toast } from '@/platform/ui'
import { passes } from '@/utils/checks'
import { useLoad } from '@/utils/load'
import { accepted, dataOf, isRefusal, ofSameMember, reportBriefly, sayNothing, type Report } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import {
  documentsOf,
  editBody,
  editMessage,
  editOptions,
  holdsMoney,
  isCompany,
  isEnterpriseAccount,
  opensEnterprise,
  registrationBody,
  type Edit,
  type Holder,
  type Registration,
} from './bodies'
import { REMITTANCE, type StoredRemittance } from './detail'

export type Sheet = 'type' | 'photo' | 'edit'

export function useDepository() {
  const page = usePage()
  let holder: Holder = {}
  const sheet = ref<Sheet>()
  const briefly = { report: reportBriefly }
  /** Whether to show messages about the account. After a background reload, they could hide why an action failed. */
  let isLoud = true
  // Reads `isLoud` when the failure arrives, not when the loads are set up.
  const reportIfLoud: Report = (failure) => (isLoud ? reportBriefly : sayNothing)(failure)
  const ofAccount = (): { mbrCode: string } => ({ mbrCode: account.data?.mbrCode ?? '' })

  async function keepRemittance() {
    // Taken before the wait and spread last when stored, so the record carries the code it was
    // requested for, even if the account changes meanwhile.
    const asked = ofAccount()
    const { data, msg } = await accepted(ofSameMember(lcgAccountQueryRemittance(asked)))
    if (data && typeof data === 'object') storage.set(REMITTANCE, { ...data, ...asked } satisfies StoredRemittance)
    else if (msg && isLoud) toast(msg, { duration: 700 })
  }

  // Waits for `onLoad`, because the request needs the `mbrCode` of a loaded account.
  const bank = useLoad(() => dataOf(lcgAccountQueryBank(ofAccount())), { immediate: false, report: sayNothing })
  const balance = useLoad(() => dataOf(lcgAccountQueryBalance(ofAccount()), null), {
    immediate: false,
    report: reportIfLoud,
  })
  const account = useLoad<LcgAccount>(
    async () => {
      const shop = await knownShop()
      // Kept for the later submits, which derive documents and bodies from it.
      holder = shop
      isLoud = account.loading || !account.data
      return dataOf(ofSameMember(lcgAccountGetAccountDetail({ storeId: shop.storeId })), {})
    },
    {
      ...briefly,
      renews: true,
      // The three requests run side by side without being awaited, so a failure in one does not
      // stop the others. They read `account.data` through `ofAccount`, which must already hold the
      // new record.
      onLoad(record) {
        storage.set('LCG', record)
        keepRemittance().catch(reportIfLoud)
        void bank.reload()
        void balance.reload()
      },
    },
  )

  const cards = computed(() => bank.data?.list?.filter(({ isAcFlg }) => Number(isAcFlg) === 2) ?? [])
  const options = computed(() => editOptions(account.data ?? {}, holdsMoney(balance.data?.lists ?? [])))

  // Uploads all paths in one request and returns ids that callers match by position. A null path
  // joins as empty text, so `[a, null, b]` is sent as `a,,b` and `b` keeps its place.
  const fileIds = async (paths: (string | null | undefined)[]) =>
    (await page.wait(dataOf(commonUploadLcgImg({ fileUrl: paths.join(',') })))).fieldId.split(',')

  let markUrl = ''
  const actions: Record<AccountAction, () => unknown> = {
    async register() {
      const realName = (isCompany(holder) ? holder.companyName : holder.contactName) ?? ''
      // Must be set before the sheet opens, because `register` sends it as the first document.
      markUrl = (await page.wait(dataOf(pdfMark({ realName })), { text: '正在加载中' })).url
      sheet.value = isCompany(holder) ? 'type' : 'photo'
    },
    async edit() {
      const { checkStatus } = await page.wait(dataOf(mobileFlowCheckEditLcgSeller()))
      // If another page is on top when the answer arrives, neither sheet nor message appears.
      if (!page.isTop) return
      if (Number(checkStatus) === 0) sheet.value = 'edit'
      else toast('您的提现申请正在审核中，请审核通过后再操作！', { duration: 2700 })
    },
    close: () =>
      handOff(page, TRANSACTIONS.close, {
        ...ofAccount(),
        operType: statusCode(account.data?.userSts) === '0' ? '30' : '31',
      }),
    resetPassword: () => handOff(page, TRANSACTIONS.resetPassword, { ...ofAccount(), operType: 18 }),
    view: () => router.navigate('/seller_account/index/lcg_detail'),
  }
  const act = useSubmit(async (action: AccountAction) => actions[action](), briefly)

  // Refusals end without a message here; other failures are reported briefly.
  const register = useSubmit(
    async (choice: Registration) => {
      sheet.value = undefined
      const enterprise = opensEnterprise(holder, choice)
      const ids = await fileIds([markUrl, ...documentsOf(holder, enterprise)])
      await handOff(
        page,
        TRANSACTIONS[enterprise ? 'openEnterprise' : 'openIndividual'],
        registrationBody(holder, choice, ids),
      )
    },
    { report: (failure) => void (isRefusal(failure) || reportBriefly(failure)) },
  )

  const edit = useSubmit(async (choice: Edit) => {
    // An incomplete choice stops here, before anything is uploaded.
    if (!passes(editMessage(choice))) return
    // The existing account decides the type here, whereas `register` derives it from the choice in
    // the sheet.
    const enterprise = isEnterpriseAccount(account.data!)
    const ids = await fileIds(documentsOf(holder, enterprise))
    await handOff(
      page,
      TRANSACTIONS[enterprise ? 'editEnterprise' : 'editIndividual'],
      editBody(holder, account.data!, choice, ids, bank.data?.idNo || account.data!.idNo),
    )
  }, briefly)

  return { account, cards, options, sheet, act, register, edit }
}
