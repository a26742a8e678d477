import { computed, reactive, toRaw, toRefs } from 'vue'
import {
  mobileApplyProcess,
  mobileApplySaveApply,
  type ApplyDetail,
  type Entity,
  type HelpRange,
} from '@/api/seller/seller/apply'
import { mobileBindCateApply } from '@/api/seller/seller/bindCate'
import { mobileStoreDetail } from '@/api/seller/seller/store'
import { useDocumentWait } from '@/components/upload/documents'
import {
  businessDraft,
  businessForm,
  dropBusinessDraft,
  forgetSteps,
  saveBill,
} from '@/features/seller/shared/profile/business'
import { storedSupport } from '@/features/seller/shared/profile/support'
import { useChoices } from '@/features/seller/shared/profile/useChoices'
import { openSettlement, SETTLEMENT } from '@/features/seller/shared/side'
import { usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import { toast } from '@/platform/ui'
import { session } from '@/store/session'
import { useChanges, useUnsavedWarning } from '@/utils/unsavedChanges'
import { useLoad } from '@/utils/load'
import { duplicateGuard } from '@/utils/duplicateGuard'
import { accepted, dataOf, isRefusal, reportAs, sayNothing, UNCONFIRMED } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { applicationMessage, cateApply, hasCategories, storeApply, type Application } from './application'
import { FEE_DUE, SETTLED, SUBMITTED } from './result'
import { useCategories } from './useCategories'

const PAUSE_MS = 1500

/** Second step of a shop application (入驻): new, refused, or an existing shop's request for more categories. */
export function useApplication(rowsPass: () => boolean) {
  const page = usePage()
  const waitMessage = useDocumentWait()
  const { enterType, fromPage, is_update } = page.query
  const isShop = fromPage === 'shop'
  const isUpdate = Number(is_update) === 1

  if (isShop) dropBusinessDraft()
  const entity = storage.get<Entity>('storeInfo')
  const refused = (isUpdate && storage.get<ApplyDetail>('saveRegisterSellerInfo')) || undefined
  const draft = isUpdate ? undefined : businessDraft()
  const form = reactive(draft?.form ?? businessForm(refused))

  const ownShop = useLoad(() => dataOf(mobileStoreDetail()), {
    immediate: false,
    fill: ({ webStoreType, webStoreTypeValue = '' }) =>
      webStoreType && Object.assign(form.formModel, { webStoreType, webStoreTypeName: webStoreTypeValue }),
    report: sayNothing,
  })
  const choices = useChoices(form, () => void ownShop.reload())
  const categories = useCategories(form, { draft, bound: refused?.storeGoodsCateVOList })

  if (isUpdate || isShop) {
    const { picList, accounts, cycle } = toRefs(form)
    // An existing shop starts without ticks, so an empty list counts as unchanged.
    const newTicks = computed({
      get: () => (categories.ticked.value?.length ? categories.ticked.value : undefined),
      set: (ticks) => (categories.ticked.value = ticks),
    })
    const entered = isShop
      ? reactive({ picList, ticked: newTicks })
      : reactive({ ...toRefs(form.formModel), picList, accounts, cycle, ticked: categories.ticked })
    page.persistEdits(entered)
    useUnsavedWarning(useChanges(() => entered).isChanged)
  } else {
    const save = () => {
      if (page.done) return
      categories.setCacheInfo()
      saveBill(toRaw(form))
    }
    // Saves when the app goes to the background: cheap phones may end it while the camera is open.
    page.on('hide', save)
    page.on('back', (from) => void (from === 'user' && save()))
  }

  /** Whether the submit has arrived. If not, the application is still `REFUSED`, or the backend has none yet. */
  async function arrived() {
    const process = await dataOf(mobileApplyProcess(), null).catch((failure) => {
      if (!isRefusal(failure)) throw failure
    })
    return [SUBMITTED, FEE_DUE, SETTLED].includes(Number(process?.applyStep))
  }
  const applying = duplicateGuard('storeApply', '', { arrived, records: SETTLEMENT })
  const asking = duplicateGuard('cateApply', '', { records: '/seller_shops/operate/index' })

  async function applyForShop(application: Application, help: HelpRange) {
    // The first step's data is missing if the application was already submitted.
    if (!entity) return toast('请先填写网店信息')
    const sent = storeApply(application, entity, help)
    await applying.send(() => accepted(mobileApplySaveApply(sent)), sent)
    toast('提交成功')
    if (session.login) session.keepLogin({ ...session.login, applyState: 1 })
    forgetSteps()
    return page.leave(() => openSettlement(true), 0)
  }

  async function applyForCategories(application: Application, help: HelpRange) {
    await asking.send(() => accepted(mobileBindCateApply(cateApply(application, help))))
    toast('保存成功')
    forgetSteps()
    return page.leave('/seller_shops/operate/index', 0)
  }

  // Without the tree, a submit would lose earlier categories or the documents that they need.
  const needed = computed(() => (!draft?.isWhole && hasCategories({ form, enterType }) ? [categories.treeLoad] : []))
  const isReady = computed(() => needed.value.every(({ data }) => data))

  const submit = useSubmit(
    async () => {
      if (!isReady.value) return
      if (!rowsPass()) return toast('请填写完相关信息！')
      if (hasCategories({ form, enterType }) && !(await categories.settled())) return
      const application = { form, tree: categories.tree.value, enterType, isShop }
      const help = storedSupport()
      // Running uploads and recognitions come first: until they end, pictures and dates may be outdated.
      const message = waitMessage() ?? applicationMessage(application, help)
      if (!message) return (isShop ? applyForCategories : applyForShop)(application, help)
      toast(message)
      await new Promise<void>((resolve) => page.timeout(resolve, PAUSE_MS))
    },
    { report: reportAs({ title: '保存错误', lost: UNCONFIRMED, duration: 2000 }) },
  )

  return { form, choices, categories, enterType, isShop, needed, isReady, submit }
}
