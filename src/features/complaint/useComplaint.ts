/*
 * Holds the complaint form, from the choice of a type and pictures to the submit. The reported
 * shop or work comes from the page's query and joins the text only on sending, so the form keeps
 * just what the member wrote. After an accepted submit the page is left after a second.
 */
import { reactive, ref, toRefs } from 'vue'
import { memberComplaintAdd } from '@/api/member/front/memberComplaint'
import { usePage, type Query } from '@/platform/page'
import { toast } from '@/platform/ui'
import { useUnsavedWarning } from '@/utils/unsavedChanges'
import { duplicateGuard } from '@/utils/duplicateGuard'
import { choosePictures, type Uploaded } from '@/utils/pictures'
import { accepted, reportAs } from '@/utils/request'
import { useSubmit } from '@/utils/submit'

export const MAX_PICTURES = 5
const MAX_TEXT = 500
const PICTURE_BYTES = 20 * 1024 * 1024

/** Types of complaints in two lists. The member chooses one type from both lists together. */
export const typeLists = [
  {
    field: 'complaintType',
    title: '1、请选择投诉类型',
    names: ['售前售后', '假冒伪劣', '服务体验', '食品安全', '其他'],
  },
  { field: 'reportType', title: '2、请选择举报类型', names: ['广告宣传', '违规违法', '色情低俗', '其他'] },
] as const

const SUBJECTS: Record<string, string> = { store: '网店', video: '作品' }

/** Returns a last line for the text that names the reported shop or work. The backend has no field for it. */
function subjectOf({ id, type = '' }: Query) {
  // An unknown `type`, or an `id` that is 0, missing or not a number, gives no line.
  return SUBJECTS[type] && Number(id) ? `\n举报对象：${SUBJECTS[type]} ${id}` : ''
}

export async function pickPictures(room: number) {
  const files = await choosePictures(room)
  // If nothing was chosen, the size is undefined and the comparison false, so the empty list is
  // returned without a toast.
  if (!(files[0]?.size > PICTURE_BYTES)) return files
  toast('超出了文件限制20M', { duration: 700 })
  return []
}

export function useComplaint() {
  const page = usePage()
  const subject = subjectOf(page.query)
  const form = reactive({ reportContent: '', complaintType: '售前售后', reportType: '' })
  const pictures = ref<Uploaded[]>([])
  // `toRefs` links this object to `form`, so a value written to it reaches the form itself.
  page.persistForm(reactive({ ...toRefs(form), pictures }))
  useUnsavedWarning(() => !!form.reportContent || pictures.value.length > 0)
  const isSent = ref(false)
  const complaint = duplicateGuard('complaint', '', { question: '上次提交的结果尚未确认，平台可能已经收到。' })

  // Clears both fields before setting one: choosing 广告宣传 as `reportType` empties `complaintType`.
  const choose = (field: (typeof typeLists)[number]['field'], name: string) =>
    Object.assign(form, { complaintType: '', reportType: '', [field]: name })

  const submit = useSubmit(
    async () => {
      const images = pictures.value.map(({ path }) => path).join(',')
      // Leaves the form unchanged, so that a retry does not add the line twice.
      const reportContent = form.reportContent + subject
      await complaint.send(() => accepted(memberComplaintAdd({ ...form, reportContent, images })))
      isSent.value = true
      toast('提交成功')
      return page.leave(undefined, 1000)
    },
    { report: reportAs({ refused: '提交失败', lost: '网络请求失败' }) },
  )

  return { form, room: MAX_TEXT - subject.length, pictures, isSent, choose, submit }
}
