import { mobileApplyOpenTime } from '@/api/seller/seller/apply'
import { storeGetBusinessStatementList } from '@/api/seller/seller/store'
import { mobileStoreGradeList, type StoreGrade } from '@/api/seller/seller/storeGrade'
import { mobileStoreTypeSelectList } from '@/api/seller/seller/storeType'
import { mobileSystemBankList } from '@/api/system/seller/bank'
import { useLoad } from '@/utils/load'
import { reportAs, reportBriefly, rowsOf, sayNothing } from '@/utils/request'
import type { BusinessForm } from './business'

const WHOLE_LIST = { pageSize: 1000 }

const reportList = (title: string) => reportAs({ title, duration: 700 })

export function chooseGrade(form: BusinessForm, grades: StoreGrade[], at: number) {
  const { gradeId, gradeName } = grades[at]
  Object.assign(form.formModel, { storeGradeId: gradeId, storeGradeName: gradeName })
  Object.assign(form, { levelIndex: at, levelInfo: grades[at] })
}

export function useGrades(form: BusinessForm) {
  function takeGrades(grades: StoreGrade[]) {
    const { storeGradeId } = form.formModel
    if (!storeGradeId && grades.length) return chooseGrade(form, grades, 0)
    form.levelIndex = grades.findIndex(({ gradeId }) => String(gradeId) === String(storeGradeId))
    form.levelInfo = grades[form.levelIndex]
  }

  return useLoad(() => rowsOf(mobileStoreGradeList(WHOLE_LIST)), {
    fill: takeGrades,
    report: reportList('网店等级'),
  })
}

export const useTypes = (fill?: () => void) =>
  useLoad(() => rowsOf(mobileStoreTypeSelectList(WHOLE_LIST)), { fill, report: reportList('网店类型') })

export const useBanks = (immediate = true) =>
  useLoad(
    async () => {
      const rows = await rowsOf(mobileSystemBankList(WHOLE_LIST))
      const named = rows.filter(({ state }) => state).map(({ bankName }) => ({ label: bankName, value: bankName }))
      return [{ label: '无', value: '' }, ...named]
    },
    { report: reportBriefly, immediate },
  )

/** Loads the choices of the second step. An empty grade or declaration takes the first entry. */
export function useChoices(form: BusinessForm, onTypes?: () => void) {
  async function loadStatements() {
    const rows = await rowsOf(storeGetBusinessStatementList())
    return rows.map(({ key, value }) => ({ value: Number(key), label: value }))
  }

  return {
    grades: useGrades(form),
    types: useTypes(onTypes),
    years: useLoad(() => rowsOf(mobileApplyOpenTime(WHOLE_LIST)), { report: reportList('开店时长') }),
    statements: useLoad(loadStatements, {
      fill: ([first]) =>
        form.formModel.businessStatement === '' && first && (form.formModel.businessStatement = first.value),
      report: sayNothing,
    }),
  }
}

export type Choices = ReturnType<typeof useChoices>
