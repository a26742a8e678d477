import {
  sellerAdAuditDelete,
  sellerAdDelete,
  sellerAdInvalid,
  sellerAdSave,
  sellerAdUpdate,
  type AdBody,
} from '@/api/promotion/seller/adLottery'
import { mobileStoreIndexStoreInfor } from '@/api/seller/seller/store'
import { router, usePage, type Page, type RoutePath } from '@/platform/page'
import { modal, toast } from '@/platform/ui'
import { duplicateGuard } from '@/utils/duplicateGuard'
import { accepted, Refusal, reportAs } from '@/utils/request'
import type { Id } from '@/utils/types'
import type { Tab } from './rules'

const CALLS = { invalid: sellerAdInvalid, delete: sellerAdDelete, deleteAudit: sellerAdAuditDelete }

/** Asks, then invalidates or deletes. Answers whether it was done, and throws a refusal. */
export async function confirmAndRun(
  page: Page,
  action: keyof typeof CALLS,
  { id, name, noun = '活动' }: { id: Id; name?: string; noun?: string },
) {
  const question =
    action === 'invalid'
      ? { title: '失效', content: `是否确认失效该${noun}？\n注意:失效后该活动将无法进行！` }
      : { title: '删除', content: `是否确认删除该${noun}？` }
  if (!(await modal({ ...question, about: name }))) return false
  await page.wait(accepted(CALLS[action]({ id })))
  toast('操作成功')
  return true
}

/** Files a form for the audit, as a change where the body names a record, and ends on the list's audit tab. */
export function useAudit(list: RoutePath, leaveMs: number) {
  const page = usePage()
  const records = { path: list, query: { tab: 'list' satisfies Tab } }
  const filing = duplicateGuard(page.path, '', { records })
  return async (body: AdBody) => {
    // He may have left while the form waited for what it lacked.
    if (page.closed) return
    // Only an audit record was opened from that tab: the change of an activity is filed anew.
    const ofAudit = body.psn ?? body.auditId
    await filing.send(() => page.wait(accepted((ofAudit || body.id ? sellerAdUpdate : sellerAdSave)(body))))
    toast('保存成功')
    return page.leave(ofAudit && router.below ? undefined : () => router.redirect(records), leaveMs)
  }
}

export const reportSaving = reportAs({ refused: '保存失败', lost: '网络异常，请重试' })

/** Asks for the shop's id until an answer has named it. */
export function shopIdAsker() {
  let storeId: Id | undefined
  return async () => {
    if (storeId) return storeId
    const answer = await mobileStoreIndexStoreInfor()
    storeId = answer.data?.storeId
    if (!storeId) throw new Refusal(answer)
    return storeId
  }
}
