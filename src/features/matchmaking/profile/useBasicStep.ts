import { computed, ref } from 'vue'
import { profileSave } from '@/api/zozorazor/ly'
import { router, usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { passes } from '@/utils/checks'
import { accepted, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { failsWith } from '../shared/client'
import { toWorkbench } from '../shared/useSave'
import { ageOf, basicBody, basicFormOf, basicMessage, clearPendingBasic, isEditable, setPendingBasic } from './basic'
import { useStepForm } from './useStepForm'

export function useBasicStep() {
  const page = usePage()
  const { profile, form, markSaved, isChanged } = useStepForm(basicFormOf)
  const editable = computed(() => isEditable(profile.data ?? {}))
  const uploading = ref(false)
  const body = () => basicBody(form, profile.data?.age)
  const isReady = () => editable.value && !uploading.value && passes(basicMessage(form))

  let endWait: (() => void) | undefined
  /** The indicator covers the page, so there is one upload at a time. */
  function trackUpload(busy: boolean) {
    uploading.value = busy
    endWait?.()
    if (busy) void page.wait(new Promise<void>((end) => (endWait = end)), { text: '上传中' })
  }

  const submit = useSubmit(
    async () => {
      if (!isReady()) return
      await accepted(profileSave({ ...body(), submitAudit: 1 }))
      clearPendingBasic(profile.data?.userId)
      markSaved()
      toast('已提交审核', { icon: 'success' })
      return page.leave(toWorkbench, 700)
    },
    { report: failsWith('提交失败') },
  )

  function next() {
    if (submit.busy.value || !isReady()) return
    const userId = profile.data?.userId
    setPendingBasic(userId, body())
    accepted(profileSave({ ...body(), submitAudit: 0 })).then(() => clearPendingBasic(userId), sayNothing)
    router.redirect('/ly/profile/personal')
  }

  const age = computed(() => ageOf(form.idcardNo, profile.data?.age))
  return { profile, form, age, editable, isChanged, uploading, trackUpload, next, submit }
}
