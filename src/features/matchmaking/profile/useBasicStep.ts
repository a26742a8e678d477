/*
 * Runs the basic step of the profile, with two ways out. Submitting for audit waits for the save
 * and then leaves for the workbench; going on starts the save and opens the next step at once.
 * Both first store the typed fields as pending, so they outlive a save that fails.
 */
import { computed } from 'vue'
import { router, usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { passes } from '@/utils/checks'
import { sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { failsWith } from '../shared/client'
import { toWorkbench } from '../shared/useSave'
import { ageOf, basicBody, basicFormOf, basicMessage, getPendingBasic, isEditable, setPendingBasic } from './basic'
import { sendProfile } from './sendProfile'
import { useStepForm } from './useStepForm'

export function useBasicStep() {
  const page = usePage()
  const { profile, form, noteSaved, mayLeave } = useStepForm((loaded) => {
    // Pending fields win over the loaded profile while it is editable. The avatar is copied to
    // `avatarUrl` because `basicFormOf` reads that field first.
    const typed = isEditable(loaded) && getPendingBasic(loaded.userId)
    return basicFormOf(typed ? { ...loaded, ...typed, avatarUrl: typed.avatar } : loaded)
  }, isEditable)
  // Before the profile has loaded, the empty object has no status and so counts as editable.
  const editable = computed(() => isEditable(profile.data ?? {}))
  const body = () => basicBody(form, profile.data?.age)
  const isReady = () => editable.value && passes(basicMessage(form))

  function send(submitAudit: boolean) {
    const userId = profile.data?.userId
    setPendingBasic(userId, body())
    noteSaved()
    // "下一步" opens step 2 at once, so only a submission for audit shows its refusal.
    return sendProfile(userId, body(), submitAudit, submitAudit)
  }

  const submit = useSubmit(
    async () => {
      if (!isReady()) return
      await send(true)
      toast('已提交审核', { icon: 'success' })
      return page.leave(toWorkbench, 700)
    },
    { report: failsWith('提交失败') },
  )

  function next() {
    // While a submission runs, going on is blocked, so it cannot start a second save beside it.
    if (submit.busy.value || !isReady()) return
    // A failure stays silent here: the pending fields remain, and the personal step sends them
    // again.
    send(false).catch(sayNothing)
    router.redirect('/ly/profile/personal')
  }

  const age = computed(() => ageOf(form.idcardNo, profile.data?.age))
  return { profile, form, age, editable, mayLeave, next, submit }
}
