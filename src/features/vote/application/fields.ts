import type { VoteField } from '@/api/school/front/voteActivity'
import { unspaced, type Clean } from '@/components/forms/cleaning'
import { recordIn } from '@/utils/jsonText'
import { textsOf } from '../rules'

export const CHOICE = 3
export const LINK = 6
export const IMAGE = 8
/** Progress of a picture that has been uploaded. */
export const UPLOADED = 100

export interface FormField extends VoteField {
  /** The member's input. For a picture it is the address, or the local file during the upload. */
  applicationContent: string
  applicationText: string
  progress?: number
  select?: { value: string; text: string }[]
}

interface FieldKind {
  /** Properties of the text field. */
  input?: { maxlength?: number; rows?: number; inputmode?: 'decimal' | 'tel' | 'url'; clean?: Clean }
  /** Returns the error message for an invalid input. An empty input is not checked. */
  check?: (answer: string, field: FormField) => string | false
}

const KINDS: Record<number, FieldKind> = {
  1: { input: { maxlength: 200 } },
  2: { input: { rows: 4 } },
  [CHOICE]: {},
  4: {
    input: { maxlength: 140, inputmode: 'decimal' },
    check: (answer, { fieldName }) => Number.isNaN(Number(answer)) && `请输入正确格式的${fieldName}`,
  },
  5: {
    input: { maxlength: 140, inputmode: 'tel', clean: unspaced },
    check: (answer, { fieldName }) => !/^1.{10}$/.test(answer) && `请输入正确格式${fieldName}`,
  },
  [LINK]: {
    input: { maxlength: 140, inputmode: 'url', clean: unspaced },
    check: (answer, { fieldName }) => !answer.startsWith('http') && `请输入http开头的${fieldName}`,
  },
  7: { input: { maxlength: 140 } },
  [IMAGE]: { check: (_, { fieldName, progress }) => progress !== UPLOADED && `请等${fieldName}上传成功` },
}

export const kindOf = ({ fieldType }: VoteField) => KINDS[fieldType] ?? KINDS[7]
export const isRequired = ({ fieldProperty }: VoteField) => fieldProperty === 2

export const choicesOf = ({ fieldContent }: VoteField) =>
  textsOf(recordIn(fieldContent)).map((text) => ({ value: text, text }))

export const fieldFinding = (field: FormField) =>
  field.applicationContent
    ? kindOf(field).check?.(field.applicationContent, field)
    : isRequired(field) && `${field.fieldName}不能为空`
