import { mobileApplyProcess } from '@/api/seller/seller/apply'
import { mobileStoreDetail, mobileStoreFirstVisted } from '@/api/seller/seller/store'
import { storeSupport } from '@/features/seller/shared/profile/support'
import { bus, router, usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import { hostRecord } from '@/utils/app-event'
import { useLoad } from '@/utils/load'
import { dataOf, ofSameMember, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { FEE_DUE, PASSED, REFUSED, supportOf, WAITING } from './viewer'

const EDIT = '/seller_shops/info/edit'

/** Whether to show the last edit's review first: it is still running, or the seller has not seen its result. */
async function hasAuditToShow() {
  const step = Number((await dataOf(mobileApplyProcess({ storeAuditType: 2 }), null))?.applyStep)
  if (![FEE_DUE, REFUSED, PASSED].includes(step)) return step === WAITING
  return !(await dataOf(mobileStoreFirstVisted(), null))?.visited
}

export function useViewer() {
  const page = usePage()
  const isInHost = !!hostRecord()
  const shop = useLoad(() => dataOf(ofSameMember(mobileStoreDetail())), {
    immediate: false,
    renews: true,
    // With `fill`, the record stays on the screen if the backend refuses a background reload.
    fill() {},
    // An open edit may have new regions that are not submitted yet. It can be above this page or, after a message, below.
    onLoad: (detail) => router.pages.some(({ path }) => path === EDIT) || storeSupport(supportOf(detail)),
    report: sayNothing,
  })

  if (isInHost) bus.on('store_token_set_over', ({ isSetStoreToken }) => isSetStoreToken && shop.reload())
  page.on('show', () => (!isInHost || storage.get('STORE_ACCESS_TOKEN')) && shop.reload())

  const edit = useSubmit(async () => {
    const path = (await page.wait(hasAuditToShow())) ? '/seller_shops/info/auditDetail' : EDIT
    if (page.isTop) router.navigate({ path, query: { is_update: true } })
  })

  return { shop, edit }
}
