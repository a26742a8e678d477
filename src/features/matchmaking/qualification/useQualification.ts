/*
 * Drives a matchmaker's qualification page: loading the record, saving the form, signing pledges,
 * uploading or removing material, and submitting for audit. The changing requests all pass through
 * `take`, which hands the returned record to `fill`, as a load does. `kept` holds the form beside
 * its last saved state; their difference tells which fields are edits that a fresh record must not
 * overwrite. Once the record is in audit or approved, the form is locked and follows the backend.
 */
import { computed, reactive, ref, shallowRef } from 'vue'
import { upload } from '@/api/oss/common'
import type { Pledge, Qualification, QualificationFile } from '@/api/zozorazor/matchmaker'
import {
  mmQualification,
  mmQualificationSave,
  mmQualRemove,
  mmQualSubmit,
  mmQualUpload,
  mmSignPromise,
} from '@/api/zozorazor/mm'
import { appSettings } from '@/config/settings'
import type { LocalFile } from '@/platform/media'
import { usePage } from '@/platform/page'
import { modal, toast } from '@/platform/ui'
import { passes } from '@/utils/checks'
import { useUnsavedWarning } from '@/utils/unsavedChanges'
import { useLoad } from '@/utils/load'
import { choosePictures, shrinkPhoto } from '@/utils/pictures'
import { dataOf, Refusal, sayNothing, isOk, type Answer } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { failsWith, hasNoAccount, OFFLINE } from '../shared/client'
import { fails, useConfirmedSubmit } from '../shared/steps'
import { askForAccount, NO_RECORD } from '../shared/useMatchmakerEntry'
import { buildFormPayload, formMessage, formOf, LETTER, merged, missingMessage, signingText } from './rules'

const [IN_AUDIT, APPROVED] = [1, 2]
const LARGEST_BYTES = 10 * 1024 * 1024
/**
 * Recognised by identity, not by content, so the load must return this very object and not a copy.
 */
const NOT_YET: Qualification = { qualStatus: 0, qualStatusDesc: '待提交' }
const LOAD_FAILED = '资质信息加载失败'

/** Uploads a file and returns its address. If that fails, shows why and returns undefined. */
async function store(file: LocalFile) {
  const serverUrl = `${appSettings.lyApiUrl || appSettings.apiUrl}v3/oss/common/upload`
  const answer = await upload(file, { serverUrl, formData: { source: 'aptitude' }, token: true }).catch(sayNothing)
  if (!answer) return toast('网络异常，上传失败')
  if (isOk(answer)) return answer.data?.url || answer.data?.path || toast('未获取到文件地址')
  // An answer with a `status` is reported by that number, not by its message.
  const why = (!answer.status && answer.msg) || `HTTP ${answer.status ?? 200}`
  const content = `图片上传未成功（${why}）。\n可稍后重试，或联系平台运营代为提交材料。`
  void modal({ title: '上传失败', content, showCancel: false, confirmText: '知道了' })
}

export function useQualification() {
  const page = usePage()
  /** The form, and the same fields as last saved. */
  const kept = reactive({ form: formOf({}), known: formOf({}) })
  // Form and saved state are persisted together, so that edits can still be told apart after a
  // restore.
  page.persistForm(kept)
  const { form } = kept
  const loadError = ref('')
  /** Latest qualification record. It stays after a failed load, and so does the form. */
  const record = shallowRef<Qualification>()

  const load = useLoad(
    async (): Promise<Qualification> => {
      const answer = await mmQualification()
      // Having no record yet is the normal start for a new matchmaker, not a failure.
      return (answer.code || answer.state) === NO_RECORD ? NOT_YET : dataOf(answer, {})
    },
    {
      onShow: true,
      onLoad: fill,
      report(failure) {
        // Without an account there is nothing to qualify, so the member is sent to the account
        // page instead of seeing an error.
        if (hasNoAccount(failure)) {
          askForAccount()
          return page.leave('/ly/inherit/confirm', 600)
        }
        if (failure instanceof Refusal) loadError.value = failure.message || LOAD_FAILED
        failsWith(LOAD_FAILED, OFFLINE)(failure)
      },
    },
  )
  const isLocked = computed(() => [IN_AUDIT, APPROVED].includes(record.value?.qualStatus ?? 0))
  // Comparing as JSON needs the same key order on both sides. It holds because both objects take
  // their order from `formOf`.
  useUnsavedWarning(() => !isLocked.value && JSON.stringify(form) !== JSON.stringify(kept.known))

  function fill(fresh: Qualification) {
    // Must come first: `isLocked` is computed from the record and is read below.
    record.value = fresh
    // There is nothing to merge, so what the member has typed stays.
    if (fresh === NOT_YET) return
    const { known } = kept
    // Passing the form as its own `before` means no field counts as edited, so a locked form takes
    // the record's values. Otherwise the edits since `known` survive. This must run before `known`
    // is replaced.
    Object.assign(form, merged(form, isLocked.value ? form : known, formOf(fresh)))
    // If the name comes back masked, keep the one that was sent.
    kept.known = merged(known, known, formOf(fresh))
  }

  /** Takes the record from a response. Cancels a running load, which may return the state before this change. */
  async function take(call: Promise<Answer<Qualification>>, sent?: typeof form) {
    const fresh = await dataOf(call, null)
    // What was sent becomes the saved state before the merge. A fee sent as 100 and changed to 200
    // during the request thus still counts as an edit and stays 200.
    if (sent) kept.known = sent
    // A response without a record leaves the current one in place.
    if (!fresh) return
    load.cancel()
    fill(fresh)
  }

  const isEditable = () => passes(isLocked.value && '资质审核中或已通过，暂不可修改')

  const saveBase = useSubmit(
    async () => {
      if (!isEditable() || !passes(formMessage(form))) return
      // The copy freezes the fields as sent, since the member can go on typing in `form` during
      // the request.
      await take(mmQualificationSave(buildFormPayload(form)), { ...form })
      toast('已保存', { icon: 'success' })
    },
    { report: fails('保存失败') },
  )

  const sign = useConfirmedSubmit(
    (promise: Pledge) => isEditable() && modal({ title: '签署确认', content: signingText(promise) }),
    async ({ promiseType, versionNo }) => {
      await page.wait(take(mmSignPromise({ promiseType, versionNo: versionNo || 'V1.0' })))
      toast('签署成功', { icon: 'success' })
    },
    fails('签署失败'),
  )

  const removeQual = useConfirmedSubmit(
    (file: QualificationFile) =>
      isEditable() && modal({ title: '删除材料', content: `确认删除「${file.qualTypeDesc}」？删除后可重新上传。` }),
    async ({ qualId }) => {
      await take(mmQualRemove({ qualId }))
      toast('已删除')
    },
    fails('删除失败'),
  )

  async function storeLetter(chosen: LocalFile) {
    // Shrinking comes before the size check, so a large photo is refused only if it is still over
    // 10 MB afterwards.
    const file = await shrinkPhoto(chosen)
    if (file.size > LARGEST_BYTES) return toast('图片不能超过 10MB')
    const fileKey = await store(file)
    // `store` has already told the member why it failed.
    if (!fileKey) return
    // The upload alone does not attach the letter; this second request links the stored file to
    // the record.
    await take(mmQualUpload({ qualType: LETTER, fileKey }))
    toast('已上传，等待审核')
  }
  const sendLetter = useSubmit((file: LocalFile) => page.wait(storeLetter(file), { text: '上传中' }), {
    report: failsWith('保存材料失败', '网络异常，保存失败'),
  })
  async function chooseRecommendLetter() {
    // While an upload runs or the form is locked, the empty list leaves `file` undefined and no
    // picker opens.
    const [file] = !sendLetter.busy.value && isEditable() ? await choosePictures(1) : []
    if (file) await sendLetter(file)
  }

  const submitAudit = useConfirmedSubmit(
    () => {
      // Checked before the form's own rules, so the member first learns which parts are still to
      // be completed.
      const missing = missingMessage(record.value ?? {}, form)
      toast(missing, { duration: 2500 })
      const content = '确认提交资质审核？提交后平台将在 1 个工作日内完成审核，审核期间信息不可修改。'
      return !missing && passes(formMessage(form)) && modal({ title: '提交审核', content })
    },
    async () => {
      // Sends the form along, so edits that were not saved separately are part of the submission.
      await take(mmQualSubmit(buildFormPayload(form)), { ...form })
      toast('已提交，等待平台审核', { duration: 2000 })
    },
    failsWith('提交失败', '网络异常，提交失败'),
  )

  // Turns false as soon as a response brings a real record, since `fill` then replaces `NOT_YET`.
  const isNew = computed(() => record.value === NOT_YET)
  return {
    load,
    loadError,
    record,
    isNew,
    isLocked,
    form,
    saveBase,
    sign,
    removeQual,
    chooseRecommendLetter,
    uploading: sendLetter.busy,
    submitAudit,
  }
}
