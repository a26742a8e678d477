/*
 * Loads one optional step, saves it and decides where to go next. During onboarding, the personal
 * step leads on to the family step, and the family step submits the whole profile for audit. Later
 * edits are saved without a submission.
 */
import { computed } from 'vue'
import { router, usePage } from '@/platform/page'
import { failsWith } from '../shared/client'
import { toWorkbench, useSave } from '../shared/useSave'
import { basicToSend } from './basic'
import { stepFormOf, type OptionalStep } from './optionalSteps'
import { sendProfile } from './sendProfile'
import { useStepForm } from './useStepForm'

/** Provides steps 2 and 3 of the profile. Saving opens the next page only while the profile was never submitted. */
export function useOptionalStep(step: OptionalStep) {
  // Used until the profile has loaded; from then on its status decides.
  const opensToEdit = usePage().query.edit === '1'
  const isPersonal = step === 'personal'
  const { profile, form, noteSaved, mayLeave } = useStepForm((loaded) => stepFormOf(step, loaded))
  const onboarding = computed(() => (profile.data ? !Number(profile.data.profileStatus) : !opensToEdit))
  const submits = computed(() => !isPersonal && onboarding.value)

  async function send() {
    const loaded = profile.data ?? {}
    // The personal step carries the pending fields of the basic step, whose own save may have
    // failed. For the family step this is `false`, which adds nothing when spread.
    const basic = isPersonal && basicToSend(loaded)
    await sendProfile(loaded.userId, { ...basic, ...form }, submits.value)
    noteSaved()
    if (submits.value) return toWorkbench
    if (onboarding.value) return () => router.redirect('/ly/profile/family')
  }

  const { save, status } = useSave(send, (failure) =>
    failsWith('保存失败', isPersonal ? '网络异常' : submits.value ? '提交失败' : '保存失败')(failure),
  )

  const label = computed(() => {
    if (!profile.data) return '加载中…'
    return submits.value ? '保存并提交审核' : onboarding.value ? '下一步' : '保存'
  })
  return { profile, form, mayLeave, onboarding, submits, label, save, status }
}
