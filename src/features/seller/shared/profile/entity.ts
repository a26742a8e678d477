import type { ApplyDetail, Entity, EntityPicture } from '@/api/seller/seller/apply'
import type { Place } from '@/components/region/regionTree'
import type { DocumentPicture, Recognised } from '@/components/upload/documents'
import { storage } from '@/platform/storage'
import { session } from '@/store/session'
import { firstMessage } from '@/utils/checks'
import type { Id } from '@/utils/types'

export const [FIXED_TERM, LONG_TERM] = [1, 2]
export const MAX_EXTRAS = 3
const PERSON = '0'

/** First step of a shop application (入驻) or a profile edit. The draft has the same shape. */
export interface EntityForm {
  model1: Omit<Entity, 'enterType'> & {
    enterType: { displayValue: string; value: string }
    webStoreType?: Id
    webStoreTypeName?: string
    /** Registered mobile number; only an existing shop has one. */
    vendorMobile?: string
  }
  card1: DocumentPicture[]
  card2: DocumentPicture[]
  bussinesLicense: DocumentPicture[]
  supplementList: DocumentPicture[]
  typeOptions: { name: string; value: string }[]
  selAddressData: Place[]
}

const REGION_FIELDS = [
  'companyProvinceCode',
  'companyCityCode',
  'companyAreaCode',
  'companyTownCode',
  'communityCode',
  'villageCode',
] as const
const TEXT_FIELDS = [
  ...REGION_FIELDS,
  'companyName',
  'areaInfo',
  'companyAddress',
  'contactName',
  'contactPhone',
  'uniformSocialCreditCode',
  'businessLicenseValidityStartTime',
  'businessLicenseValidityEndTime',
  'personCardNumber',
  'personCardValidityStartTime',
  'personCardValidityEndTime',
  'legalRepresentativeName',
  'legalRepresentativePhone',
] as const
const EXTRAS = ['moreQualification1', 'moreQualification2', 'moreQualification3'] as const
const PICTURE_FIELDS = ['personCardUp', 'personCardDown', 'businessLicenseImage', ...EXTRAS] as const

const each = <Field extends string>(fields: readonly Field[], text: (field: Field) => string) =>
  Object.fromEntries(fields.map((field) => [field, text(field)])) as Record<Field, string>

export const isCompany = ({ model1 }: Pick<EntityForm, 'model1'>) => model1.enterType.value === '1'

/** Returns the form for a stored application or shop. Without `detail` it is empty. */
export function entityForm(detail: ApplyDetail = {}): EntityForm {
  const value = String(detail.enterType ?? '')
  const pictures = (...fields: EntityPicture[]) =>
    fields
      .filter((field) => detail[field])
      .map((field) => ({ url: detail[`${field}Path`] ?? '', path: detail[field]! }))
  return {
    model1: {
      ...each(TEXT_FIELDS, (field) => String(detail[field] ?? '')),
      ...each(PICTURE_FIELDS, () => ''),
      enterType: { displayValue: detail.enterTypeValue ?? '', value },
      licenseValidityType: Number(detail.licenseValidityType) || FIXED_TERM,
      personCardValidityType: Number(detail.personCardValidityType) || FIXED_TERM,
      webStoreType: detail.webStoreType,
      webStoreTypeName: detail.webStoreTypeValue,
    },
    card1: pictures('personCardUp'),
    card2: pictures('personCardDown'),
    bussinesLicense: value === '1' ? pictures('businessLicenseImage') : [],
    supplementList: value === '1' ? pictures(...EXTRAS) : [],
    typeOptions: [
      { name: '个人入驻', value: PERSON },
      { name: '企业入驻', value: '1' },
    ],
    selAddressData: [],
  }
}

export function setRegion(form: EntityForm, places: Place[]) {
  REGION_FIELDS.forEach((field, level) => (form.model1[field] = String(places[level]?.code ?? '')))
  form.model1.areaInfo = places.map(({ name }) => name).join('')
  form.selAddressData = places
}

/** Copies recognised document data into the form. Callers pass only the data of the picture that was uploaded. */
export function takeRecognised(form: EntityForm, { face, back, licence }: Recognised) {
  const { model1 } = form
  if (face?.idNumber) model1.personCardNumber = face.idNumber
  if (face?.name && isCompany(form)) model1.legalRepresentativeName = face.name
  if (back) {
    model1.personCardValidityType = back.longTerm ? LONG_TERM : FIXED_TERM
    model1.personCardValidityStartTime = back.start
    model1.personCardValidityEndTime = back.end
  }
  if (licence) model1.uniformSocialCreditCode = licence.creditCode
  if (licence?.start) {
    model1.licenseValidityType = licence.longTerm ? LONG_TERM : FIXED_TERM
    model1.businessLicenseValidityStartTime = licence.start
    model1.businessLicenseValidityEndTime = licence.end ?? ''
  }
}

const hasCards = ({ card1, card2 }: EntityForm) => !!card1.length && !!card2.length
const lacksLicence = (form: EntityForm) => isCompany(form) && !form.bussinesLicense.length
export const hasPictures = (form: EntityForm) => hasCards(form) && !lacksLicence(form)

/** Returns the first error in pictures and validity dates. The form rows check the other fields. */
export function documentsMessage(form: EntityForm) {
  const { model1 } = form
  const licenceEnds = isCompany(form) && model1.licenseValidityType === FIXED_TERM
  const cardEnds = model1.personCardValidityType === FIXED_TERM
  const [start, end] = [model1.personCardValidityStartTime.slice(0, 10), model1.personCardValidityEndTime.slice(0, 10)]
  return firstMessage(
    lacksLicence(form) && '请上传营业执照',
    licenceEnds && !model1.businessLicenseValidityStartTime && '请选择营业执照开始有效期',
    licenceEnds && !model1.businessLicenseValidityEndTime && '请选择营业执照结束有效期',
    !hasCards(form) && '请上传身份证图片',
    cardEnds && !start && '请选择身份证开始有效期',
    cardEnds && !end && '请选择身份证结束有效期',
    cardEnds && start > end && '身份证有效期开始时间不能大于结束时间',
  )
}

/** An applicant who changes from company to person keeps these fields in the form, but does not send them. */
const OF_COMPANIES = [
  'companyName',
  'uniformSocialCreditCode',
  'businessLicenseValidityStartTime',
  'businessLicenseValidityEndTime',
  'legalRepresentativeName',
  'legalRepresentativePhone',
  'businessLicenseImage',
  ...EXTRAS,
] as const

/** Returns the first step's fields as the backend takes them. */
export const entityPart = (form: EntityForm): Entity => ({
  ...form.model1,
  ...each(EXTRAS, (field) => form.supplementList[EXTRAS.indexOf(field)]?.path ?? ''),
  enterType: form.model1.enterType.value,
  personCardUp: form.card1[0]?.path ?? '',
  personCardDown: form.card2[0]?.path ?? '',
  businessLicenseImage: form.bussinesLicense[0]?.path ?? '',
  // Shops of other types exist, but the form cannot choose them. They keep their company fields.
  ...(form.model1.enterType.value === PERSON && each(OF_COMPANIES, () => '')),
})

export const saveEntityDraft = (form: EntityForm) => storage.set('cacheRegisterFrm1', form)

/** Returns the saved draft, or `undefined` if there is none or its shape is wrong. */
export function entityDraft(): EntityForm | undefined {
  // The draft holds identity documents: it stays stored when a login expires, but is only shown after a new login.
  const draft = session.isSignedIn ? storage.get<EntityForm | null>('cacheRegisterFrm1') : undefined
  if (typeof draft?.model1?.enterType?.value !== 'string') return
  const lists = [draft.card1, draft.card2, draft.bussinesLicense, draft.supplementList, draft.typeOptions]
  const isWhole = lists.every((list) => Array.isArray(list) && list.every(Boolean))
  return isWhole && TEXT_FIELDS.every((field) => typeof draft.model1[field] === 'string') ? draft : undefined
}
