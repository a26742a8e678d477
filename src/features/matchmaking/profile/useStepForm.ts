import { reactive } from 'vue'
import { profileDetail } from '@/api/zozorazor/ly'
import type { LyProfile } from '@/api/zozorazor/records'
import { useLoad } from '@/utils/load'
import { dataOf, sayNothing } from '@/utils/request'

/** One step's share of the profile, loaded once; it knows whether it differs from what was last loaded or saved. */
export function useStepForm<Form extends object>(formOf: (profile: LyProfile) => Form) {
  const form = reactive(formOf({})) as Form
  let savedSnapshot = ''
  const markSaved = () => void (savedSnapshot = JSON.stringify(form))
  const profile = useLoad(() => dataOf(profileDetail()), {
    report: sayNothing,
    fill(loaded) {
      Object.assign(form, formOf(loaded))
      markSaved()
    },
  })
  return { profile, form, markSaved, isChanged: () => !!profile.data && savedSnapshot !== JSON.stringify(form) }
}
