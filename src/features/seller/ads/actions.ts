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

/** Asks for confirmation, then invalidates or deletes a record. Returns false if the user declined. */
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

/** Returns a function that submits a form for audit. It updates the record with the body's id, or creates one. */
export function useAudit(list: RoutePath, leaveMs: number) {
  const page = usePage()
  const records = { path: list, query: { tab: 'list' satisfies Tab } }
  const filing = duplicateGuard(page.path, '', { records })
  return async (body: AdBody) => {
    // The user may have left the page while the form was still loading the shop or the goods.
    if (page.closed) return
    // An audit record was opened from the audit tab, so going back leads there. Otherwise that tab must be opened.
    const ofAudit = body.psn ?? body.auditId
    await filing.send(() => page.wait(accepted((ofAudit || body.id ? sellerAdUpdate : sellerAdSave)(body))))
    toast('保存成功')
    return page.leave(ofAudit && router.below ? undefined : () => router.redirect(records), leaveMs)
  }
}

export const reportAdSaveFailure = reportAs({ refused: '保存失败', lost: '网络异常，请重试' })

/** Returns a function that loads the shop's id once. After a failure, the next call tries again. */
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
