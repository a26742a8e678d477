/*
 * Lets a member edit the conditions for a partner and saves the list as a whole. Showing the page
 * loads the list, `edit` opens the sheet, and `put` or `remove` change the list and close the
 * sheet again. `conditions` is a shallow ref, so a change must replace the array to be noticed.
 * Comparing it with the loaded data tells whether there is anything unsaved.
 */
import { reactive, ref, shallowRef } from 'vue'
import { mateReq, mateReqSave } from '@/api/zozorazor/ly'
import { usePage } from '@/platform/page'
import { passes } from '@/utils/checks'
import { useUnsavedWarning } from '@/utils/unsavedChanges'
import { useLoad } from '@/utils/load'
import { accepted } from '@/utils/request'
import { failsWith, malformed } from '../shared/client'
import { toWorkbench, useSave } from '../shared/useSave'
import { listMessage, normalised, ofCode, payloadOf, startingList, type Condition } from './conditions'

/**
 * The answer may be the rows themselves or an object with `items`. No rows means a fresh start
 * with the default list, but rows that all lack a field code are an error, so that damaged data
 * does not pass for an empty list.
 */
async function storedConditions() {
  const { data } = await accepted(mateReq())
  const rows = data && !Array.isArray(data) ? data.items : data
  if (rows !== null && !Array.isArray(rows)) malformed('择偶条件数据格式异常')
  if (!rows?.length) return startingList()
  const conditions = rows.flatMap((row) => normalised(row) ?? [])
  return conditions.length ? conditions : malformed('择偶条件数据异常')
}

export function useMateRequirements() {
  const page = usePage()
  const conditions = shallowRef<Condition[]>([])
  const sheetOpen = ref(false)
  /** The condition that the sheet edits. If undefined, the sheet lists all conditions. */
  const edited = shallowRef<Condition>()

  const load = useLoad(storedConditions, {
    immediate: false,
    // `reactive` unwraps the ref, so writing the `conditions` key sets the ref's value.
    fill: (loaded) => page.persistEdits(reactive({ conditions }), { conditions: loaded }),
    report: failsWith('择偶条件加载失败'),
  })
  // The comparison depends on order: a condition removed and added again at the end counts as an
  // edit. Before the first load nothing does.
  const isEdited = () => !!load.data && JSON.stringify(conditions.value) !== JSON.stringify(load.data)
  const mayLeave = useUnsavedWarning(isEdited)
  const saving = useSave(
    async () => {
      await accepted(mateReqSave(payloadOf(conditions.value)))
      return toWorkbench
    },
    failsWith('保存失败', '网络异常'),
  )
  // This also triggers the first load, since `immediate` is off. It skips loading while a save is
  // displayed, the sheet is open or edits exist, because new data would overwrite the member's
  // work.
  page.on('show', () => saving.status.visible || sheetOpen.value || isEdited() || load.reload({ keep: false }))

  function save() {
    // These come before the list's own messages: until loading succeeds the list is empty, and the
    // member would be told to add a condition.
    const early = [!load.data && '择偶条件尚未加载', sheetOpen.value && '请先完成当前条件设置'] as const
    if (passes(...early, listMessage(conditions.value))) void saving.save()
  }

  function edit(condition?: Condition) {
    edited.value = condition
    sheetOpen.value = true
  }

  // Keeps one condition for each field code. A replacement stays in its former's place, and a new
  // one goes to the end.
  function put(next: Condition) {
    const former = ofCode(conditions.value, next.fieldCode)
    conditions.value = former
      ? conditions.value.map((one) => (one === former ? next : one))
      : [...conditions.value, next]
    sheetOpen.value = false
  }

  function remove({ fieldCode }: Condition) {
    conditions.value = conditions.value.filter((one) => one.fieldCode !== fieldCode)
    sheetOpen.value = false
  }

  return { load, conditions, sheetOpen, edited, edit, put, remove, save, status: saving.status, mayLeave }
}
