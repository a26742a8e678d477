/*
 * Describes the two optional profile steps as data and derives each step's form from that
 * description. `STEPS` holds cards, fields and notes per step, and `stepFormOf` walks the cards to
 * pair each field name with the profile's value or the field's initial one. The resulting keys are
 * sent to the backend as they are, so a field's `name` is also its key in the save request.
 */
import type { LyProfile, OptionalFields } from '@/api/zozorazor/records'
import type { Option } from '@/components/controls/types'
import { CARS, CHILDREN, HOUSES, INCOMES, MARITAL_STATES } from './options'

interface Field {
  /**
   * Typed as a key of `OptionalFields`, so a misspelt name does not compile.
   */
  name: keyof OptionalFields
  label: string
  /** Value if the profile has none. */
  initial: string | number
  /** Options, shown as chips. A field without options is a text field with the attributes in `text`. */
  options?: Option<number>[]
  /**
   * Applies to fields without `options`. `rows` is given where the text may run over several
   * lines.
   */
  text?: { maxlength: number; placeholder: string; note?: string; rows?: number }
}

interface Step {
  cards: { title: string; intro: string; fields: Field[] }[]
  notes: string[]
}

export type OptionalStep = 'personal' | 'family'

export const STEPS: Record<OptionalStep, Step> = {
  personal: {
    cards: [
      {
        title: '个人与情感',
        intro: '真诚的自我介绍能显著提升回应率，也会影响匹配排序。',
        fields: [
          {
            name: 'hobby',
            label: '兴趣爱好',
            initial: '',
            text: {
              maxlength: 60,
              placeholder: '如：羽毛球、做饭、自驾游',
              note: '多个爱好用「、」分隔，系统会据此做偏好加分',
            },
          },
          {
            name: 'selfIntro',
            label: '自我介绍',
            initial: '',
            text: { maxlength: 300, rows: 4, placeholder: '介绍一下自己：性格、工作作息、家庭观念、期待的另一半…' },
          },
        ],
      },
      {
        title: '经济情况',
        intro: '经济信息默认仅对已授权查看的对象展示，可在隐私设置中调整可见范围。',
        fields: [
          { name: 'incomeRange', label: '月收入区间', initial: 0, options: INCOMES },
          { name: 'houseStatus', label: '住房情况', initial: 0, options: HOUSES },
          { name: 'carStatus', label: '车辆情况', initial: 0, options: CARS },
        ],
      },
    ],
    notes: [
      '个人与家庭资料均为选填，不影响提交审核。',
      '填写越完整，匹配评分和优选排序越有利。',
      '首次补全资料时，完成家庭页后统一提交审核。',
    ],
  },
  family: {
    cards: [
      {
        title: '婚恋与家庭',
        intro: '婚姻与子女情况请真实填写，完善后可提升匹配评分和优选排序。',
        fields: [
          { name: 'maritalStatus', label: '婚姻状况', initial: 1, options: MARITAL_STATES },
          { name: 'hasChild', label: '子女情况', initial: 0, options: CHILDREN },
        ],
      },
    ],
    notes: ['家庭资料不影响提交审核；完善后可提升匹配度。'],
  },
}

/**
 * Uses `||`, so null, 0 and '' in the profile all give way to `initial`: a `maritalStatus` of 0
 * becomes 1, while a `hasChild` of 0 stays 0. Fields from all cards of the step end up in one flat
 * object.
 */
export const stepFormOf = (step: OptionalStep, profile: LyProfile): Record<string, string | number> =>
  Object.fromEntries(
    STEPS[step].cards.flatMap(({ fields }) => fields.map(({ name, initial }) => [name, profile[name] || initial])),
  )
