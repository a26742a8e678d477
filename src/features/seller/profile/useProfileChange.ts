/*
 * Holds the form for changing a shop's stored profile, loads the choices it offers and submits the
 * result. The form is built from the stored record while grades, types, banks and the category
 * tree load beside it, and submitting does nothing until the needed ones are there. A submit then
 * checks the rows, the first step's data, the documents and the form, in that order, and the first
 * problem ends it. After an accepted change the stored steps are removed and the audit page opens.
 */
import { computed, reactive, toRaw, toRefs } from 'vue'
import { mobileGoodsCategoryGetCateList } from '@/api/goods/seller/goodsCategory'
import type { Entity } from '@/api/seller/seller/apply'
import { mobileStoreUpdateStore, type ShopProfile } from '@/api/seller/seller/store'
import { cateTree } from '@/components/cates/tree'
import { useDocumentWait } from '@/components/upload/documents'
import { isUnion, saveBusinessDraft } from '@/features/seller/shared/profile/business'
import { storedSupport } from '@/features/seller/shared/profile/support'
import { useBanks, useGrades, useTypes } from '@/features/seller/shared/profile/useChoices'
import { router, usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import { toast } from '@/platform/ui'
import { useRegisterStore } from '@/store/modules/register'
import { session } from '@/store/session'
import { useChanges, useUnsavedWarning } from '@/utils/unsavedChanges'
import { useLoad } from '@/utils/load'
import { duplicateGuard } from '@/utils/duplicateGuard'
import { accepted, Refusal, reportAs, rowsOf, UNCONFIRMED } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { changeForm, changeMessage, isFixedType, profileChange } from './change'

const PAUSE_MS = 1500
const AUDIT = '/seller_shops/info/auditDetail'
const STEP_KEYS = ['storeInfo', 'editStoreInfo', 'cacheRegisterFrm1', 'cacheRegisterFrm2', 'storeDetailData']

/** Second step of a profile edit. It starts from the shop's record: only shop applications (入驻) read its draft. */
export function useProfileChange(rowsPass: () => boolean) {
  const page = usePage()
  const register = useRegisterStore()
  const waitMessage = useDocumentWait()
  const entity = storage.get<Entity>('storeInfo')
  const shop = storage.get<ShopProfile>('saveRegisterSellerInfo') || undefined
  const form = reactive(changeForm(shop))
  // Only these fields count as edits. The grade does not: it may be filled in later, once its list has loaded.
  const { webStoreType, webStoreTypeName, assetSize } = toRefs(form.formModel)
  const { picList, accounts, cycle } = toRefs(form)
  // These are refs into `form`, not copies, so a value written to `entered` also changes the form.
  const entered = reactive({ webStoreType, webStoreTypeName, assetSize, picList, accounts, cycle })
  page.persistEdits(entered)
  useUnsavedWarning(useChanges(() => entered).isChanged)

  const grades = useGrades(form)
  const allTypes = useTypes()
  const banks = useBanks()
  // Submit the tree of this load: the one in the store may belong to another page.
  const tree = useLoad(
    async () => cateTree(await rowsOf(mobileGoodsCategoryGetCateList()), shop?.storeGoodsCateVOList ?? []),
    {
      fill: register.SetCate,
      // A refusal gives true here and shows no message; other failures are reported under the
      // title.
      report: (failure) => failure instanceof Refusal || reportAs({ title: '经营类型' })(failure),
    },
  )

  const types = computed(() => allTypes.data?.filter(({ webStoreType }) => !isFixedType(webStoreType)) ?? [])
  const needed = computed(() => [grades, allTypes, banks, ...(isUnion(form) ? [] : [tree])])
  // Grades and types need at least one entry, while an empty bank list is enough. A union shop
  // does not wait for the tree.
  const isReady = computed(
    () => !!grades.data?.length && !!types.value.length && !!banks.data && (isUnion(form) || !!tree.data),
  )

  // The last argument tells a tree that has not loaded from one that is really empty, since both
  // are passed as `[]`.
  const saveDraft = () => saveBusinessDraft(toRaw(form), tree.data ?? [], !!tree.data)

  // `at` counts in the filtered `types`, not in `allTypes.data`. If the full list starts with a
  // fixed type, index 0 means a later entry of it.
  function chooseType(at: number) {
    const { webStoreType, webStoreTypeValue } = types.value[at]
    Object.assign(form.formModel, { webStoreType, webStoreTypeName: webStoreTypeValue })
    saveDraft()
  }

  const filing = duplicateGuard('profileChange', '', { records: AUDIT })
  // The parameter hides the outer `entity`, which may be missing; `submit` passes it on only after
  // checking.
  async function send(entity: Entity) {
    const change = profileChange(form, tree.data ?? [], entity, storedSupport())
    // Everything below waits for acceptance. If this throws, the session and the stored steps stay
    // as they were.
    await filing.send(() => accepted(mobileStoreUpdateStore(change)))
    toast('提交成功')
    if (session.login) session.keepLogin({ ...session.login, applyState: 1 })
    for (const key of STEP_KEYS) storage.remove(key)
    return page.leave(() => {
      // Closes both steps, so that "back" does not return to a submitted form.
      router.backTo('/seller_shops/info/edit')
      router.redirect(AUDIT)
    }, 0)
  }

  const submit = useSubmit(
    async () => {
      if (!isReady.value) return
      if (!rowsPass()) return toast('请填写完相关信息！', { duration: 2000 })
      // The first step's data is missing if the edit was already submitted.
      if (!entity) return toast('请先填写网店信息')
      // The documents come first: the form is checked only if `waitMessage` returns null or
      // undefined.
      const message = waitMessage() ?? changeMessage(form)
      if (!message) return send(entity)
      toast(message)
      // Keeps this submit running for 1500 ms while the message is read. The early returns above
      // do not wait.
      await new Promise<void>((resolve) => page.timeout(resolve, PAUSE_MS))
    },
    { report: reportAs({ title: '保存错误', lost: UNCONFIRMED, duration: 2000 }) },
  )

  return { shop, form, types, banks, tree, needed, isReady, chooseType, saveDraft, submit }
}
