/*
 * Loads the profile, fills a step's form from it and tracks unsaved changes.
 */
import { reactive } from 'vue'
import { profileDetail } from '@/api/zozorazor/ly'
import type { LyProfile } from '@/api/zozorazor/records'
import { usePage } from '@/platform/page'
import { useChanges, useUnsavedWarning } from '@/utils/unsavedChanges'
import { useLoad } from '@/utils/load'
import { dataOf, sayNothing } from '@/utils/request'

const QUESTION = {
  title: '内容尚未保存',
  content: '离开当前页将丢失未保存的修改，是否继续？',
  confirmText: '离开',
  cancelText: '留在本页',
}

/** The form of one profile step. Asks before the user leaves it with unsaved changes. */
export function useStepForm<Form extends object>(
  formOf: (profile: LyProfile) => Form,
  isEditable: (profile: LyProfile) => boolean = () => true,
) {
  const page = usePage()
  // An empty profile supplies all keys and defaults, so the page can bind to the form before the
  // load ends.
  const form = reactive(formOf({})) as Form
  // A new account has no profile yet.
  const profile = useLoad<LyProfile>(() => dataOf(profileDetail(), {}), {
    report: sayNothing,
    fill(loaded) {
      // Must run before `persistEdits`, so that edits kept from earlier are not applied to a
      // profile that is locked by now.
      if (!isEditable(loaded)) page.form = undefined
      page.persistEdits(form, formOf(loaded))
    },
  })
  const { isChanged, markSaved } = useChanges(() => profile.data && form)
  // The basic step calls this before its request, having stored the fields as pending; the
  // optional steps call it after a successful save.
  function noteSaved() {
    markSaved()
    page.persistEdits(form)
  }
  return { profile, form, noteSaved, mayLeave: useUnsavedWarning(isChanged, QUESTION) }
}
