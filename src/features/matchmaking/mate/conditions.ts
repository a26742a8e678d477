/*
 * Defines the conditions a member can set for a partner and converts them between their stored,
 * edited and sent forms. `normalised` maps a stored record onto `CATALOGUE`, the message functions
 * check the edited values, and `payloadOf` builds the request. Values stay strings throughout,
 * with ages as "25-35" or the open "45-". Run `listMessage` before `payloadOf`, which checks
 * nothing and sends an unreadable age range as null limits.
 */
import type { MateRequirements, StoredCondition } from '@/api/zozorazor/records'
import type { Option } from '@/components/controls/types'
import { firstMessage, isBlank } from '@/utils/checks'

export const MUST = 1
export const BONUS = 2
export const WEIGHTS = [3, 6, 10]
export const CUSTOM = 'custom'
const YOUNGEST = 21
const TOO_YOUNG = '最低年龄不能小于 21 岁'

export interface Condition {
  readonly fieldCode: string
  readonly fieldName: string
  readonly prefix: string
  readonly options: readonly Option<string>[]
  fieldValue: string
  weightType: number
  weightValue: number
}

/**
 * The default weight follows from the type: 10 for a "must", 3 for a bonus.
 */
const entry = (
  fieldCode: string,
  prefix: string,
  fieldValue: string,
  weightType: number,
  options: string[][] = [],
) => ({
  fieldCode,
  fieldName: `${prefix}要求`,
  prefix,
  fieldValue,
  weightType,
  weightValue: weightType === MUST ? 10 : 3,
  options: options.map(([value, label]) => ({ value, label })),
})

const AGES = ['21-25', '21-30', '21-35', '25-35', '28-38', '30-40', '35-45']
/**
 * Changes the display only: "21-25" is shown as "21 - 25 岁", while the stored value keeps its
 * compact form.
 */
const spanText = (span: string) => `${span.replace('-', ' - ')} 岁`

// prettier-ignore
export const CATALOGUE: readonly Readonly<Condition>[] = [
  entry('age', '年龄', '', MUST, [...AGES.map((span) => [span, spanText(span)]), ['45-', '45 岁以上'], [CUSTOM, '自定义']]),
  entry('marital', '婚况', '', MUST, [['1', '未婚'], ['1,2', '未婚或离异'], ['2', '离异'], ['3', '离异有孩'], ['4', '丧偶']]),
  entry('height', '身高', '170', MUST, ['155', '160', '165', '170', '175'].map((cm) => [cm, `≥ ${cm} cm`])),
  entry('edu', '学历', '5', MUST, [['3', '高中及以上'], ['5', '大专及以上'], ['6', '本科及以上'], ['7', '硕士及以上']]),
  entry('income', '收入', '3', BONUS, [['3', '5000 元以上'], ['4', '8000 元以上'], ['5', '1.2 万元以上'], ['6', '2 万元以上']]),
  entry('child', '子女', '0', BONUS, [['0', '无子女'], ['1,2', '接受有子女']]),
  entry('area', '地域', '', BONUS),
]

export const ofCode = (conditions: readonly Condition[], code: string) =>
  conditions.find(({ fieldCode }) => fieldCode === code)

/**
 * Takes age and marital status, so the order of `CATALOGUE` matters. The entries are copied
 * because edits would otherwise change the shared catalogue. Both start blank, and `listMessage`
 * refuses them until they are chosen.
 */
export const startingList = (): Condition[] => CATALOGUE.slice(0, 2).map((one) => ({ ...one }))

// Codes that older versions of the app have stored.
const OLD_CODES = new Map([
  ['education', 'edu'],
  ['incomeRange', 'income'],
])
const OLD_HEIGHTS = new Map([
  ['1', '155'],
  ['2', '165'],
  ['3', '175'],
])
/**
 * In these fields "0" matches no option and means nothing was chosen. `child` is absent because
 * its "0" is a real choice.
 */
const ZERO_IS_EMPTY = ['height', 'edu', 'income', 'marital']

/**
 * Returns undefined without a field code, so callers can drop the record. For example,
 * `incomeRange` with value "0", type 2 and weight 5 becomes a blank `income` bonus with weight 3.
 */
export function normalised(stored: StoredCondition | null): Condition | undefined {
  const given = String(stored?.fieldCode ?? '')
  if (!stored || !given) return
  const code = OLD_CODES.get(given) ?? given
  const name = stored.fieldName || '其他条件'
  // A field outside the catalogue is kept as a "must" without options, so saving the list does not
  // lose it. Its stored name is used as it is, without the suffix that `entry` adds.
  const base = ofCode(CATALOGUE, code) ?? { ...entry(code, name, '', MUST), fieldName: name }
  const [kind, weight] = [Number(stored.weightType), Number(stored.weightValue)]
  // Only bonus conditions weigh 3 or 6, so such a weight counts more than the stored type.
  const isBonus = kind === BONUS || (kind === MUST && (weight === 3 || weight === 6))
  // Conversion to a string keeps a numeric 0, and replacing "~" lets `ageSpan` read such ranges.
  const value = String(stored.fieldValue ?? '').replace('~', '-')
  return {
    ...base,
    fieldValue:
      value === '0' && ZERO_IS_EMPTY.includes(code) ? '' : (code === 'height' && OLD_HEIGHTS.get(value)) || value,
    weightType: isBonus ? BONUS : MUST,
    weightValue: isBonus && WEIGHTS.includes(weight) ? weight : base.weightValue,
  }
}

/**
 * A value without a matching option is shown as it is, except for ages: the custom range "23-33"
 * reads "23 - 33 岁".
 */
export function summaryOf({ fieldCode, fieldValue, prefix, options }: Condition) {
  if (isBlank(fieldValue)) return `${prefix} 请选择`
  const label = options.find(({ value }) => value === fieldValue)?.label
  return `${prefix} ${label ?? (fieldCode === 'age' ? spanText(fieldValue) : fieldValue)}`
}

/** Parses an age range: "25-35", or "45-" without an upper limit. */
export function ageSpan(value: string) {
  // The empty array stands in for a failed match, which leaves `least` undefined. For "45-" `most`
  // is an empty string, which becomes a null upper limit.
  const [, least, most] = /^\s*(\d+)\s*-\s*(\d*)\s*$/.exec(value) ?? []
  return least ? { ageMin: Number(least), ageMax: most ? Number(most) : null } : undefined
}

/**
 * The check for whole numbers comes first, as 25.5 to 30 would pass the other two. Equal ages are
 * allowed.
 */
export function customAgeMessage(least: number, most: number) {
  return firstMessage(
    !(Number.isInteger(least) && Number.isInteger(most)) && '请输入有效的年龄区间',
    least < YOUNGEST && TOO_YOUNG,
    least > most && '最低年龄不能大于最高年龄',
  )
}

/**
 * A missing upper limit counts as infinite, so "45-" passes. The option value `custom` is no range
 * and is refused until real ages replace it.
 */
export function conditionMessage({ fieldCode, fieldValue }: Condition) {
  const span = ageSpan(fieldValue)
  const isSoundAge = span && span.ageMin >= YOUNGEST && (span.ageMax ?? Infinity) >= span.ageMin
  return firstMessage(isBlank(fieldValue) && '请选择条件', fieldCode === 'age' && !isSoundAge && '请选择有效的年龄区间')
}

/**
 * A list without an age condition skips both age checks. Blank values come before the range check,
 * since a blank age cannot be parsed either and would get the less helpful message.
 */
export function listMessage(conditions: Condition[]) {
  const age = ofCode(conditions, 'age')
  const span = age && ageSpan(age.fieldValue)
  return firstMessage(
    !conditions.length && '请至少添加一项择偶条件',
    conditions.some(({ fieldValue }) => isBlank(fieldValue)) && '请选择条件',
    age && !span && '年龄区间不合法',
    span && span.ageMin < YOUNGEST && TOO_YOUNG,
  )
}

/**
 * Age and region are sent twice, as fields of their own and among the items. A "must" goes out
 * with weight 0 whatever weight it holds in the form.
 */
export const payloadOf = (conditions: Condition[]): MateRequirements => ({
  ...(ageSpan(ofCode(conditions, 'age')?.fieldValue ?? '') ?? { ageMin: null, ageMax: null }),
  regionCodes: ofCode(conditions, 'area')?.fieldValue ?? '',
  items: conditions.map(({ fieldCode, fieldValue, weightType, weightValue }) => ({
    fieldCode,
    fieldValue,
    weightType,
    weightValue: weightType === BONUS ? weightValue : 0,
  })),
})
