/*
 * Prepares the requests for opening and changing a depository account, together with the options
 * and checks that come before them. Uploaded documents are known only by position: documentsOf
 * sets the order, and the body builders read the returned ids by index, so they have to change
 * together. Registration chooses its fields by the shop's record and the selected type, while an
 * edit goes by the kind of the existing account.
 */
import type { BankFields, LcgAccount, LcgCard } from '@/api/seller/seller/lcgAccount'
import { firstMessage } from '@/utils/checks'
import type { Uploaded } from '@/utils/pictures'
import type { Amount, Id } from '@/utils/types'

/** The fields of the shop's record that the bank needs. */
export type Holder = Partial<
  Record<'vendorId' | 'enterType' | 'personCardValidityType', Id | null> &
    Record<
      | 'contactName'
      | 'companyName'
      | 'legalRepresentativeName'
      | 'legalRepresentativePhone'
      | 'personCardNumber'
      | 'personCardValidityEndTime'
      | 'personCardUpPath'
      | 'personCardDownPath'
      | 'businessLicenseImagePath',
      string | null
    >
>

/**
 * These are strings and are compared strictly, so a numeric 1 would not match TRADER.
 */
export const [INDIVIDUAL, TRADER, ENTERPRISE] = ['0', '1', '2']
const PRIVATE_ACCOUNT = '1'
const IDENTITY_CARD = '01'
const PHONE_CHANGE = '11'

export const OPENING_TYPES = [
  { value: INDIVIDUAL, label: '个体卖家' },
  { value: TRADER, label: '个体工商户' },
  { value: ENTERPRISE, label: '企业' },
]
export const ACCOUNT_TYPES = [
  { value: PRIVATE_ACCOUNT, label: '对私' },
  { value: '2', label: '对公' },
]

/**
 * `value` is the code sent in operType. `proof` holds the upload's label and the message shown
 * while the picture is missing.
 */
export interface EditOption {
  value: string
  label: string
  needsCard?: true
  proof?: { label: string; missing: string }
  /** Whether this option is only offered while the account holds no money. */
  whenEmpty?: true
}

/**
 * While the account holds money, 10 and 30 are hidden. Their forced counterparts 27 and 31 stay
 * available, but ask for a proof.
 */
const INDIVIDUAL_OPTIONS: EditOption[] = [
  { value: '08', label: '绑定银行卡' },
  { value: '09', label: '解绑银行卡', needsCard: true },
  { value: '10', label: '副卡变更为主卡', needsCard: true, whenEmpty: true },
  { value: PHONE_CHANGE, label: '银行预留手机号变更' },
  {
    value: '27',
    label: '副卡强制变更为主卡',
    needsCard: true,
    proof: { label: '副卡强制变更为主卡变更证明：', missing: '请上传副卡强制变更为主卡更新证明' },
  },
  { value: '30', label: '主卡直接变更', whenEmpty: true },
  {
    value: '31',
    label: '主卡直接强制变更',
    proof: { label: '主卡直接强制变更证明：', missing: '请上传主卡直接强制变更证明' },
  },
]

/**
 * None of these needs a card or depends on the balance, and only 23 asks for a proof.
 */
const ENTERPRISE_OPTIONS: EditOption[] = [
  { value: '12', label: '银行账户开户行行号变更' },
  { value: '13', label: '银行账户开户行名称变更' },
  { value: '14', label: '法人变更' },
  { value: '15', label: '银行账号和户名变更' },
  { value: '23', label: '被授权人变更', proof: { label: '被授权人变更授权书：', missing: '请上传被授权人变更授权书' } },
]

/**
 * Reads the shop's own record, whereas isEnterpriseAccount reads the bank account. The two are
 * separate questions, since a company may also open an individual account.
 */
export const isCompany = (shop: Holder) => Number(shop.enterType) === 1
export const isEnterpriseAccount = (account: LcgAccount) => Number(account.psCrpFlg) === 1

/**
 * Amounts of type '04' do not count: a balance of 50 under '04' alone gives false, and one of
 * '0.01' under another type gives true.
 */
export const holdsMoney = (balances: { amtType: string; amt: Amount }[]) =>
  balances.some(({ amtType, amt }) => amtType !== '04' && Number(amt) > 0)

export const editOptions = (account: LcgAccount, hasBalance: boolean) =>
  isEnterpriseAccount(account)
    ? ENTERPRISE_OPTIONS
    : INDIVIDUAL_OPTIONS.filter(({ whenEmpty }) => !(hasBalance && whenEmpty))

/**
 * `accType` matters only for TRADER; registrationBody replaces it with 2 for the other types.
 */
export interface Registration {
  type: string
  accType: string
  photo?: Uploaded
}

export interface Edit {
  chosen: EditOption[]
  card?: LcgCard
  picture?: Uploaded
}

export const needsCard = (chosen: EditOption[]) => chosen.some((option) => option.needsCard)
/**
 * An edit holds a single picture, so the first option with a proof decides the label and the
 * message.
 */
export const proofOf = (chosen: EditOption[]) => chosen.find((option) => option.proof)?.proof

/**
 * The card and the proof are demanded only if a chosen option needs them; with no such option a
 * missing one is no fault.
 */
export const editMessage = ({ chosen, card, picture }: Edit) =>
  firstMessage(
    !chosen.length && '请选择后再编辑',
    needsCard(chosen) && !card && '请选择银行卡',
    !picture && proofOf(chosen)?.missing,
  )

/** Returns the documents to upload to the bank. Their ids come back in the same order. */
export const documentsOf = (shop: Holder, withLicence: boolean) => [
  shop.personCardUpPath,
  shop.personCardDownPath,
  ...(withLicence ? [shop.businessLicenseImagePath] : []),
]

/**
 * Without a picture this is an empty object, so spreading it adds no fields. `key` names the field
 * that receives the picture's id.
 */
const pictureRecord = (key: string, picture?: Uploaded): BankFields =>
  picture ? { image: picture.path, isMain: 1, path: picture.path, url: picture.url, [key]: picture.fieldId } : {}

/**
 * The ids are expected as front, back, licence, in documentsOf's order. The legal representative
 * also fills the agent's fields. An end date of 2030-05-01 is sent as 20300501, validity type 2
 * sends 99991231 instead, and an empty date leaves the field undefined.
 */
const companyFields = (shop: Holder, [legalFrontPic, legalBackPic, bussLicenseID]: string[]): BankFields => ({
  agent: shop.legalRepresentativeName,
  legalPerNm: shop.legalRepresentativeName,
  agentIdNo: shop.personCardNumber,
  legalPerIdNo: shop.personCardNumber,
  agentMbl: shop.legalRepresentativePhone,
  agentIdType: IDENTITY_CARD,
  legalPerIdTyp: IDENTITY_CARD,
  agentIdEdt:
    Number(shop.personCardValidityType) === 2
      ? 99991231
      : shop.personCardValidityEndTime?.replace(/-/g, '') || undefined,
  busFullNm: shop.companyName,
  legalFrontPic,
  legalBackPic,
  bussLicenseID,
})

export const opensEnterprise = (shop: Holder, { type }: Registration) => isCompany(shop) && type !== INDIVIDUAL

/**
 * The first id is contPic1 and the remaining ones follow documentsOf's order. A company that did
 * not choose INDIVIDUAL sends company fields; everyone else sends the contact person's name and
 * identity card.
 */
export function registrationBody(shop: Holder, choice: Registration, [contPic1, ...ids]: string[]): BankFields {
  // Only a trader can have '1' here. The account is then named after the legal representative, and
  // otherwise after the company.
  const accType = choice.type === TRADER ? choice.accType : 2
  const own = opensEnterprise(shop, choice)
    ? {
        ...companyFields(shop, ids),
        accType,
        accountNm: accType === PRIVATE_ACCOUNT ? shop.legalRepresentativeName : shop.companyName,
        platRoleID: choice.type === TRADER ? '002' : '100',
        registrant: 1,
      }
    : {
        idNo: shop.personCardNumber,
        idType: IDENTITY_CARD,
        platRoleID: '003',
        realNm: shop.contactName,
        idFrontPic: ids[0],
        idBackPic: ids[1],
      }
  // The customer number is the vendor's id followed by the current milliseconds, so a later
  // attempt gets a different one.
  return {
    platCusNO: `${shop.vendorId}${Date.now()}`,
    vendorId: shop.vendorId,
    contPic1,
    ...own,
    ...pictureRecord('idPicPer', choice.photo),
  }
}

/** Returns the request for an account change. It leaves out a card or picture that the chosen options do not need. */
export function editBody(
  shop: Holder,
  account: LcgAccount,
  edit: Edit,
  ids: string[],
  idNo?: string | null,
): BankFields {
  // A card picked for an option that was later deselected is dropped here, and the next line does
  // the same for a picture.
  const card = needsCard(edit.chosen) ? edit.card : undefined
  const picture = proofOf(edit.chosen) && edit.picture
  // Choosing 08 and 09 gives '08|09'.
  const operType = edit.chosen.map(({ value }) => value).join('|')
  const common = { mbrCode: account.mbrCode, operType, accountNm: shop.contactName }
  if (isEnterpriseAccount(account)) {
    // The first two ids serve twice, as the legal representative's pictures and as the
    // authorizer's.
    return {
      ...common,
      ...companyFields(shop, ids),
      accType: 2,
      authorizerFrontPic: ids[0],
      authorizerBackPic: ids[1],
      ...pictureRecord('certPic', picture),
    }
  }
  // operType equals PHONE_CHANGE only if that is the sole option. The account's present number is
  // then sent; otherwise it is the chosen card's number, or '' without a card.
  return {
    ...common,
    vendorId: shop.vendorId,
    idType: IDENTITY_CARD,
    idNo: idNo ?? '',
    legalFrontPic: ids[0],
    legalBackPic: ids[1],
    bankMbl: card?.bankMbl ?? '',
    account: operType === PHONE_CHANGE ? account.account : (card?.account ?? ''),
    ...pictureRecord('changeAccFile', picture),
  }
}
