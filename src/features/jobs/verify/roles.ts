/*
 * Describes the verification form of each role as data: its sections, fields, required pictures
 * and hints. `typed`, `idCard`, `person` and `area` build the parts that roles share, and `ROLES`
 * puts them together. `materialsFor` and `fieldsFor` flatten the sections, and `whatIsMissing`
 * uses both lists to decide whether a form is complete. A field or material added to `ROLES`
 * therefore also becomes a condition for submitting, unless the field is optional.
 */
import { decimal, mobile, unspaced, type Clean } from '@/components/forms/cleaning'
import { isBlank } from '@/utils/checks'
import { AGE_RULE, isValidAge, type Role, type TextKey, type VerifyForm } from './form'

/**
 * One row of the form. Without `input` the row is not a plain text field, as with `jobs` or
 * `gender`.
 */
export interface Field {
  /** The form field that this row edits. */
  key: TextKey | 'jobs' | 'weekdays' | 'periods'
  label: string
  /**
   * Lets `whatIsMissing` accept the field while it is blank.
   */
  optional?: boolean
  /** Attributes of a text field. Other fields have their own control in `FieldRow`. */
  input?: {
    placeholder: string
    maxlength?: number
    kind?: 'digits' | 'mobile' | 'number'
    clean?: Clean
    unit?: string
    rows?: number
  }
}

/**
 * Each part may be absent: the photo section has no title, for example, and the bank card section
 * has no fields.
 */
export interface Section {
  title?: string
  materials?: string[]
  fields?: Field[]
  tips?: string[]
}

/**
 * The keys are those used in `materials` of a section and in `form.materials`. A new material
 * needs a name here, too, because the status rows look it up by key.
 */
export const MATERIAL_NAMES: Record<string, string> = {
  photo: '个人形象展示图',
  idCardFront: '身份证正面',
  idCardBack: '身份证反面',
  healthCert: '健康证',
  bankCard: '结算银行卡',
  handheldId: '手持身份证',
  license: '营业执照',
  legalId: '法人身份证',
  publicAccount: '对公账户',
  accountLicense: '开户许可证',
}
export const PHOTO_NOTE = '仅用于内部员工档案展示，不用于身份核验或人脸比对'
export const NO_REGION = '请选择省 / 市 / 区 / 镇'

/**
 * Builds a text field. `more` only reaches `input`, so an optional field has to spread the result
 * and add `optional` beside it, as height and weight do.
 */
const typed = (key: TextKey, label: string, placeholder: string, more?: Partial<Field['input']>): Field => ({
  key,
  label,
  input: { placeholder, ...more },
})
/**
 * Shared by the fields that `withCard` can fill in: name, number and age.
 */
const FROM_CARD = '上传身份证后自动填'

/**
 * `read` lists what is recognised for the role. The employee's text includes the age, which the
 * individual employer's form does not ask for.
 */
const idCard = (read: string): Section => ({
  title: '身份证（正面 + 反面）',
  materials: ['idCardFront', 'idCardBack'],
  tips: [`上传身份证后智能识别${read}，如有误可手动修改`],
})
/**
 * Shared by the two personal verifications, roles 1 and 2.
 */
const person = [
  typed('realName', '真实姓名', FROM_CARD),
  typed('idCardNo', '身份证号', FROM_CARD, { clean: unspaced, maxlength: 18 }),
  typed('mobile', '手机号', '点击授权微信手机号', { kind: 'mobile' }),
]
/**
 * Shared by the two employer roles, 2 and 3.
 */
const area: Field[] = [{ key: 'district', label: '省市区县镇' }, typed('address', '详细地址', '请输入村 / 门牌号')]

/**
 * For roles 2 and 3, the order of the fields is also the order of the rows in `submittedRows`.
 * Those roles may only use fields whose form value is text, or `district`, because the rows show
 * the values as they are.
 */
export const ROLES: Record<Role, { name: string; lead?: string; note?: string; sections: Section[] }> = {
  1: {
    name: '员工 · 个人认证',
    lead: '审核通过后才能找工接单',
    sections: [
      { materials: ['photo'], tips: ['请上传清晰的个人形象照片', '文件 ≤ 10M · 支持 jpg / png', PHOTO_NOTE] },
      idCard('姓名、身份证号、年龄'),
      {
        fields: [
          ...person,
          typed('age', '年龄', FROM_CARD, { kind: 'digits', maxlength: 2, unit: '岁' }),
          { key: 'gender', label: '性别' },
          {
            ...typed('heightCm', '身高', '请输入身高（整数）', { kind: 'digits', maxlength: 3, unit: 'cm' }),
            optional: true,
          },
          {
            ...typed('weightKg', '体重', '请输入体重（1 位小数）', {
              kind: 'number',
              clean: decimal(1),
              maxlength: 5,
              unit: 'kg',
            }),
            optional: true,
          },
          { key: 'jobs', label: '工种' },
          { key: 'expectedPriceMin', label: '期望日薪' },
          { key: 'weekdays', label: '可服务星期' },
          { key: 'periods', label: '可服务时段' },
          { key: 'serviceRange', label: '服务范围' },
          typed('workExperience', '工作经验', '如：5 年装修、3 年搬运', { maxlength: 500, rows: 3 }),
        ],
      },
      {
        title: '其他材料（健康证）',
        materials: ['healthCert'],
        fields: [{ key: 'healthCertExpireTime', label: '健康证到期时间' }],
      },
    ],
  },
  2: {
    name: '顾户 · 个人认证',
    lead: '审核通过后才能发布用工',
    note: '个人顾户招工列表显示「个人认证」标签；工费由平台托管',
    sections: [
      idCard('姓名、身份证号'),
      { fields: [...person, ...area, typed('settleBankCard', '结算银行卡', '请输入本人银行卡号', { kind: 'digits' })] },
      { title: '其他材料（银行卡 / 手持身份证）', materials: ['bankCard', 'handheldId'] },
    ],
  },
  3: {
    name: '顾户 · 企业认证',
    note: '企业对公账户用于结算打款；招工列表显示「企业认证」标签',
    sections: [
      {
        fields: [
          typed('enterpriseName', '企业名称', '请输入企业名称'),
          typed('creditCode', '统一社会信用代码', '请输入统一社会信用代码', { clean: unspaced, maxlength: 18 }),
          typed('legalPerson', '法定代表人', '请输入法定代表人姓名'),
          typed('legalPersonMobile', '法人手机号', '请输入法人手机号', { kind: 'mobile' }),
          ...area,
          typed('contactName', '联系人', '请输入联系人姓名'),
          typed('contactMobile', '联系电话', '请输入联系电话', { kind: 'digits', clean: mobile, maxlength: 12 }),
          typed('bankAccount', '企业对公账户', '结算打款账户，须与营业执照一致'),
        ],
      },
      {
        title: '企业材料（4 项）',
        materials: ['license', 'legalId', 'publicAccount', 'accountLicense'],
        tips: ['支持 jpg / png，单张不超过 10M'],
      },
    ],
  },
}

/**
 * A section without materials adds nothing to the list, and likewise for `fieldsFor`.
 */
export const materialsFor = (role: Role) => ROLES[role].sections.flatMap(({ materials = [] }) => materials)
export const fieldsFor = (role: Role) => ROLES[role].sections.flatMap(({ fields = [] }) => fields)

/** Returns why the form cannot be submitted, or undefined if it can. */
export function whatIsMissing(form: VerifyForm, role: Role) {
  // Checked first, so that a wrong age gets its own message. An empty age is reported as missing
  // further down. Only role 1 has an age field.
  if (role === 1 && form.age && !isValidAge(form.age)) return AGE_RULE
  // One end of the wage range is enough: an empty minimum with a maximum of 300 counts as filled.
  const isFilled = ({ key, optional }: Field) =>
    optional || !isBlank(form[key]) || (key === 'expectedPriceMin' && !!form.expectedPriceMax)
  // The agreement, the pictures and the fields are all required, but they share one message, which
  // doesn't tell which of them is missing.
  const complete =
    form.agreed && materialsFor(role).every((key) => form.materials[key]) && fieldsFor(role).every(isFilled)
  return complete ? undefined : '请补齐必填资料并同意服务协议'
}
