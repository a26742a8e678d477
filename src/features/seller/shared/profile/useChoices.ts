import { mobileApplyOpenTime } from '@/api/seller/seller/apply'
import { storeGetBusinessStatementList } from '@/api/seller/seller/store'
import { mobileStoreGradeList, type StoreGrade } from '@/api/seller/seller/storeGrade'
import { mobileStoreTypeSelectList } from '@/api/seller/seller/storeType'
import { TransportFailure } from '@/platform/http'
import { modal, toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { dataOf, Refusal, sayNothing, type Report } from '@/utils/request'
import type { BusinessForm } from './business'

export const WHOLE_LIST = { pageSize: 1000 }

/** A refusal is a short toast; no answer is a dialog with `title`, or nothing without one. */
export const reportAs =
  (title?: string, { before = '', duration = 700 } = {}): Report =>
  (failure) => {
    if (failure instanceof Refusal) toast(before + failure.message, { duration })
    else if (title && failure instanceof TransportFailure)
      void modal({ title, content: JSON.stringify(failure), showCancel: false })
    else sayNothing(failure)
  }

export function chooseGrade(form: BusinessForm, grades: StoreGrade[], at: number) {
  const { gradeId, gradeName } = grades[at]
  Object.assign(form.formModel, { storeGradeId: gradeId, storeGradeName: gradeName })
  Object.assign(form, { levelIndex: at, levelInfo: grades[at] })
}

/** The lists of the second step. Their first entries are chosen only where the form has no choice yet. */
export function useChoices(form: BusinessForm, onTypes?: () => void) {
  function takeGrades(grades: StoreGrade[]) {
    const { storeGradeId } = form.formModel
    if (!storeGradeId && grades.length) return chooseGrade(form, grades, 0)
    form.levelIndex = grades.findIndex(({ gradeId }) => String(gradeId) === String(storeGradeId))
    form.levelInfo = grades[form.levelIndex]
  }

  async function askStatements() {
    const rows = await dataOf(storeGetBusinessStatementList(), [])
    return rows.map(({ key, value }) => ({ value: Number(key), label: value }))
  }

  return {
    grades: useLoad(async () => (await dataOf(mobileStoreGradeList(WHOLE_LIST), null))?.list ?? [], {
      onLoad: takeGrades,
      report: reportAs('网店等级'),
    }),
    types: useLoad(() => dataOf(mobileStoreTypeSelectList(WHOLE_LIST), []), {
      onLoad: onTypes,
      report: reportAs('网店类型'),
    }),
    years: useLoad(() => dataOf(mobileApplyOpenTime(WHOLE_LIST), []), { report: reportAs('开店时长') }),
    statements: useLoad(askStatements, {
      onLoad: ([first]) =>
        form.formModel.businessStatement === '' && first && (form.formModel.businessStatement = first.value),
      report: sayNothing,
    }),
  }
}

export type Choices = ReturnType<typeof useChoices>
