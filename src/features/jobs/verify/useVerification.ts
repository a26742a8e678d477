/*
 * Holds the state of one role's verification page and shares it with the components below.
 * `detail` loads the record into `form`, the user and the card recognition change the form, and
 * `save`, `send` and `revoke` send it off and load the record again. The record decides whether
 * the form is `editable`, and a change of that resets the form to the record. A page calls
 * `provideVerification` once, and its descendants get the same object from `useVerification`.
 */
import { computed, inject, provide, reactive, watch, watchEffect, type InjectionKey } from 'vue'
import { ocrImgInfo } from '@/api/oss/ocr'
import { dictionaries, verifyDetail, verifySave, verifySubmit, verifyWithdraw } from '@/api/workcore/wc'
import type { JobVerification } from '@/api/workcore/records'
import { usePage } from '@/platform/page'
import { modal, toast } from '@/platform/ui'
import { into } from '@/utils/answers'
import { useChanges, useUnsavedWarning } from '@/utils/unsavedChanges'
import { useLoad } from '@/utils/load'
import type { Uploaded } from '@/utils/pictures'
import { accepted, dataOf, sayNothing, type Answer } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { failsWith, refusedWith, toastDone } from '../shared/client'
import { bodyOf, formOf, isEditable, materialSource, type Role, type VerifyForm } from './form'
import { withCard } from './idCard'
import { ROLES, whatIsMissing } from './roles'

const UNREADABLE = '身份证识别失败，请手动填写'

function verification(role: Role) {
  const page = usePage()
  const form = reactive(formOf({}))
  /** URLs of the pictures uploaded on this page, by their stored path. */
  const addresses = reactive<Record<string, string>>({})

  const detail = useLoad((): Promise<JobVerification> => dataOf(verifyDetail({ roleType: role }), {}), {
    onShow: true,
    fill: (record) => page.persistEdits(form, formOf(record)),
    // Once a record is shown, a failed reload stays silent. Only a failure that leaves the page
    // without data is reported.
    report: (failure): void => (detail.data ? sayNothing : failsWith('认证资料加载失败'))(failure),
  })
  // A failure is silent because the page works without the lists: it then uses 15 minutes, 3 jobs
  // and no categories.
  const lists = useLoad(() => dataOf(dictionaries()), { report: sayNothing })
  // Nothing counts as changed until the record has loaded.
  const { isChanged, markSaved } = useChanges(() => detail.data && form)
  useUnsavedWarning(isChanged)
  const editable = computed(() => isEditable(detail.data ?? {}))
  // A missing, zero or unreadable number becomes 15.
  const minutes = computed(() => Number(lists.data?.verifyWithdrawMinutes) || 15)
  const missing = computed(() => whatIsMissing(form, role))
  watchEffect(() => page.setTitle(editable.value ? ROLES[role].name : '认证状态'))
  // If the record was submitted, approved or rejected meanwhile, it replaces what was typed.
  watch(editable, () => {
    // Edits kept by the page are dropped first, so that they can't return over the record, not
    // even after a reload.
    page.form = undefined
    page.persistEdits(form, formOf(detail.data ?? {}))
    markSaved()
    page.scrollTo(0)
  })

  // Builds one request with its messages. `call` is a function so that the body is made from the
  // form at the moment of sending, not during setup.
  const filing = (call: () => Promise<Answer>, done: string, refused: string) =>
    useSubmit(
      async () => {
        // A snapshot, to find out after the request whether the user went on typing.
        const sent = JSON.stringify(form)
        await accepted(call())
        // Edits made during the request are not saved yet.
        if (JSON.stringify(form) === sent) {
          markSaved()
          page.persistEdits(form)
        }
        toastDone(done)
        // Fetches the new status, which can switch `editable` and with it the whole page.
        await detail.reload()
      },
      { report: failsWith(refused) },
    )
  const save = filing(() => verifySave(bodyOf(form, role)), '草稿已保存', '保存失败')
  const send = filing(() => verifySubmit(bodyOf(form, role)), '已提交审核', '提交失败')
  const revoke = filing(() => verifyWithdraw({ verifyId: detail.data?.verifyId }), '已撤回', '撤回失败')
  const busy = computed(() => save.busy.value || send.busy.value)

  const submit = useSubmit(async () => {
    // Prevents submitting while a draft is still being saved.
    if (busy.value) return
    if (missing.value) return toast(missing.value)
    const content = `提交后 ${minutes.value} 分钟内可撤回，超过时限需等待审核结果。`
    // `send` runs only after the confirmation, and reports its own result and failure.
    if (await modal({ title: '提交认证', content })) await send()
  })
  const withdraw = useSubmit(async () => {
    const content = '撤回后回到待提交，已填资料会保留，可在“我的角色”继续提交。'
    if (await modal({ title: '撤回认证申请？', content })) await revoke()
  })

  // Prefers the URL of a picture uploaded on this page. Pictures from a loaded record have none
  // here and go through `materialSource`.
  const sourceOf = (key: string) => addresses[form.materials[key]] ?? materialSource(form.materials[key])

  /** Fills in the recognised data, but keeps fields that were edited since the upload, even after a retry. */
  let fillPerson: (person: Partial<VerifyForm>) => void
  // Looks up the picture when called, so a retry reads the card that is in the form by then.
  const readCard = () => dataOf(ocrImgInfo({ imgType: 1, imgUrl: sourceOf('idCardFront') }), '')

  // `useLoad` ignores a late response for a card that was replaced meanwhile.
  const recognition = useLoad(readCard, {
    immediate: false,
    renews: false,
    onLoad(answer) {
      // The record may have been submitted elsewhere while the card was being read. Its form must
      // not change any more.
      if (!editable.value) return
      // Uses the form as it is now, so what the card lacks falls back to the current values.
      const person = withCard(form, answer)
      if (!person) return toast('未能识别身份证，请手动填写')
      fillPerson(person)
      toastDone('已识别并自动填入')
    },
    report: (failure) => refusedWith(failure, 255) || failsWith(UNREADABLE, UNREADABLE)(failure),
  })

  function takeMaterial(key: string, { url, path }: Uploaded) {
    // Without a path, the URL itself is stored. For path `1.png`, the form keeps `1.png` and
    // `addresses` maps it to the URL.
    form.materials[key] = path || url
    if (url !== path) addresses[path || url] = url
    toastDone('已上传')
    // Only the front of the card is read.
    if (key !== 'idCardFront') return
    // Has to come before the recognition starts, since edits are judged from this moment on.
    fillPerson = into(form, (person: Partial<VerifyForm>) => person)
    void recognition.reload()
  }

  return {
    ...{ role, form, detail, lists, editable, minutes, missing },
    ...{ save, submit, withdraw, busy, sourceOf, takeMaterial },
    categories: computed(() => lists.data?.categories ?? []),
    mostJobs: computed(() => Number(lists.data?.maxEmployeeJobs) || 3),
  }
}

const VERIFICATION: InjectionKey<ReturnType<typeof verification>> = Symbol()

/**
 * Returns the object as well, because a component can't inject what it provides itself.
 */
export function provideVerification(role: Role) {
  const own = verification(role)
  provide(VERIFICATION, own)
  return own
}

/**
 * Undefined, despite the type, if no ancestor called `provideVerification`.
 */
export const useVerification = () => inject(VERIFICATION)!
