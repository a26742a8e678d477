import { reactive } from 'vue'
import { usePage, type Page } from '@/platform/page'
import { firstMessage } from '@/utils/checks'

export interface DocumentPicture {
  /** Address for showing the picture. */
  url: string
  /** Path to submit to the backend. */
  path: string
}

/** Data read from a document's picture. Unreadable fields are missing or empty. Dates are YYYY-MM-DD. */
export interface Recognised {
  face?: { idNumber?: string; name?: string }
  back?: { start: string; end: string; longTerm: boolean }
  licence?: { creditCode: string; start?: string; end?: string; longTerm?: boolean }
}

interface Read {
  face?: { data?: { idNumber?: unknown; name?: unknown } }
  back?: { data?: { validPeriod?: unknown } }
  creditCode?: unknown
  validFromDate?: unknown
  validToDate?: unknown
}

const ENDLESS = '长期'

const textOf = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? String(value) : undefined)
const dayOf = (value: unknown) =>
  /^(\d{4})\.?(\d\d)\.?(\d\d)$/
    .exec(textOf(value) ?? '')
    ?.slice(1)
    .join('-')

function parsed(text: string): Read | undefined {
  try {
    const { data } = JSON.parse(text)
    return data && typeof data === 'object' ? data : undefined
  } catch {
    return undefined
  }
}

function period(text = ''): Recognised['back'] {
  const [from, to, ...more] = text.split('-')
  const [start, end, longTerm] = [dayOf(from), dayOf(to) ?? '', to === ENDLESS]
  return start && (end || longTerm) && !more.length ? { start, end, longTerm } : undefined
}

export function readRecognition(imgType: 1 | 2, text: string): Recognised {
  const read = parsed(text)
  if (!read) return {}
  if (imgType === 2) {
    const start = dayOf(read.validFromDate)
    const [end, longTerm] = [start && dayOf(read.validToDate), read.validToDate === ENDLESS]
    return { licence: { creditCode: textOf(read.creditCode) ?? '', start, end, longTerm } }
  }
  const face = read.face?.data
  return {
    face: face && { idNumber: textOf(face.idNumber), name: textOf(face.name) },
    back: period(textOf(read.back?.data?.validPeriod)),
  }
}

function setOfPage() {
  const sets = new WeakMap<Page, Set<symbol>>()
  return () => {
    const page = usePage()
    if (!sets.has(page)) sets.set(page, reactive(new Set<symbol>()))
    return sets.get(page)!
  }
}

/** Document pictures of this page that are being uploaded. A submit has to wait until `size` is 0. */
export const useUploadingDocuments = setOfPage()

/** Text recognitions (OCR) that are running on this page. A submit has to wait until `size` is 0. */
export const useRunningRecognitions = setOfPage()

/** Returns the message for a submit that must wait for an upload or a recognition; `undefined` when none is running. */
export function useDocumentWait() {
  const uploading = useUploadingDocuments()
  const recognitions = useRunningRecognitions()
  return () => firstMessage(uploading.size > 0 && '请等待图片上传完成', recognitions.size > 0 && '请等待图片识别完成')
}
