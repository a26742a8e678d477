/*
 * Turns a shop's record into titled cards of label and value for a read-only view. A step number
 * picks one of four builders, and each returns its cards in display order. Rows and cards that
 * depend on the kind of shop are spread in through `when`, so a condition that fails leaves no
 * gap. Coded fields go through `Number` before they are compared, so 1 and "1" count as the same.
 */
import type { ShopProfile } from '@/api/seller/seller/store'
import { BY_PERIOD } from '@/features/seller/shared/profile/business'
import { FIXED_TERM, LONG_TERM } from '@/features/seller/shared/profile/entity'
import { supportText, type Support } from '@/features/seller/shared/profile/support'
import { UNION_SHOP } from '@/features/seller/shared/shop'
import type { Id } from '@/utils/types'

export const [WAITING, FEE_DUE, REFUSED, PASSED] = [1, 2, 3, 4]
/**
 * Steps count from 0, so 3 is the settlement section. `blocksOf` throws for a step outside 0 to 3,
 * as there is no builder to call.
 */
export const LAST_STEP = 3

/** Without a label, the value fills the whole row. */
type Fact = [label: string, value: Id | null | undefined, kind?: 'picture' | 'mobile' | 'name' | 'regions' | 'fee']
export interface Block {
  title?: string
  facts: Fact[]
}

/**
 * Returns the rows for spreading, or an empty list if `holds` is falsy, such as a length of 0. The
 * rows are built before the call even if they are then dropped, so building them must not fail on
 * absent fields.
 */
const when = <Row>(holds: unknown, ...rows: Row[]) => (holds ? rows : [])
const isCompany = (shop: ShopProfile) => Number(shop.enterType) === 1
const isUnion = (shop: ShopProfile) => Number(shop.webStoreType) === UNION_SHOP

/**
 * The regions become an empty list if the record has none, while the other two fields pass through
 * unchanged.
 */
export const supportOf = ({ helpRangeType, helpProvince, regionData }: ShopProfile): Support => ({
  helpRangeType,
  regionName: helpProvince ?? [],
  regionData,
})

const contact = (shop: ShopProfile): Block[] => [
  {
    title: '公司联系人信息',
    facts: [
      ['入驻类型', shop.enterTypeValue],
      ...when<Fact>(isCompany(shop), ['经营店铺名称', shop.companyName]),
      ['经营所在地', shop.areaInfo],
      ['联系地址', shop.companyAddress],
      ['联系人', shop.contactName],
      ['联系人手机号', shop.contactPhone],
      ['注册手机号', shop.vendorMobile, 'mobile'],
    ],
  },
  ...when<Block>(isCompany(shop), {
    title: '营业执照信息',
    facts: [
      ['营业执照', shop.businessLicenseImagePath, 'picture'],
      ['统一社会信用代码', shop.uniformSocialCreditCode],
      ...when<Fact>(Number(shop.licenseValidityType) === LONG_TERM, ['营业期限', '长期']),
      ...when<Fact>(Number(shop.licenseValidityType) === FIXED_TERM, [
        '营业期限',
        [shop.businessLicenseValidityStartTime, shop.businessLicenseValidityEndTime].join('-'),
      ]),
    ],
  }),
]

function identity(shop: ShopProfile): Block[] {
  // Drops empty paths, so the extra card has one picture for each path that is set and is left out
  // if none is.
  const extras = [shop.moreQualification1Path, shop.moreQualification2Path, shop.moreQualification3Path].filter(Boolean)
  // A term that is neither long nor fixed adds no validity row. A missing value becomes NaN, which
  // equals neither.
  const term = Number(shop.personCardValidityType)
  return [
    {
      title: { 0: '身份证信息', 1: '法定代表人身份信息' }[String(shop.enterType)],
      facts: [
        ['身份证正面', shop.personCardUpPath, 'picture'],
        ['身份证反面', shop.personCardDownPath, 'picture'],
        ['身份证号码', shop.personCardNumber],
        ...when<Fact>(term === LONG_TERM, ['身份证有效期', '长期']),
        ...when<Fact>(
          term === FIXED_TERM,
          ['身份证开始有效期', shop.personCardValidityStartTime],
          ['身份证结束有效期', shop.personCardValidityEndTime],
        ),
        ...when<Fact>(
          isCompany(shop),
          ['法定代表人姓名', shop.legalRepresentativeName],
          ['法定代表人手机号', shop.legalRepresentativePhone],
        ),
      ],
    },
    ...when<Block>(extras.length, {
      title: '补充认证信息',
      facts: extras.map((src) => ['补充认证纸质', src, 'picture']),
    }),
  ]
}

/**
 * An `openTime` of 3 reads "3年", while 0 or a missing value leaves the text empty. `payAmount`
 * uses `??` instead, so a fee of 0 still reads "0元".
 */
const business = (shop: ShopProfile): Block[] => [
  {
    title: '网店经营信息',
    facts: [
      ['网店名称', shop.storeName, 'name'],
      ['网店等级', shop.storeGradeName],
      ['网店类型', shop.webStoreTypeValue],
      ...when<Fact>(isUnion(shop), ['对口帮扶地', supportText(supportOf(shop)), 'regions']),
      ['开店时长', shop.openTime ? `${shop.openTime}年` : ''],
      ['已付年费', `${shop.payAmount ?? ''}元`, 'fee'],
      ['付款方式', shop.paymentName],
      ['资产规模（万元）', shop.assetSize],
      ['短视频数', shop.videoNum],
    ],
  },
  ...when<Block>(shop.storeGoodsCateVOList?.length, {
    title: '经营类目',
    facts: shop.storeGoodsCateVOList?.map(({ goodsCateName }) => ['', goodsCateName]) ?? [],
  }),
]

/**
 * A union shop gets no cards here. For other shops each account has a card of its own, and one
 * last card holds the terms.
 */
function settlement(shop: ShopProfile): Block[] {
  if (isUnion(shop)) return []
  const byPeriod = Number(shop.billPattern) === BY_PERIOD
  const accounts = (shop.billAccountDetailVOList ?? []).map((account) =>
    when<Fact>(
      Number(account.accountType) === 1,
      ['账号类型', '银行账号'],
      ['银行开户名', account.bankAccountName],
      ['银行账号', account.bankAccountNumber],
      ['开户银行', account.bankBranch],
      ['开户银行地址', account.addressAll],
    ),
  )
  const terms: Fact[] = [
    ['结算类型', byPeriod ? '按周期结算' : '按订单结算'],
    ...when<Fact>(
      byPeriod,
      ['结算方式', Number(shop.billType) === 1 ? '按月结算' : '按周结算'],
      ['结算日', shop.billCycle],
    ),
  ]
  // Only the first card has the title. Two accounts give three cards with the title on the first
  // account; without accounts, the terms card is first and takes it.
  return [...accounts, terms].map((facts, at) => ({ title: at ? undefined : '结算账号', facts }))
}

/** Returns the cards of one of the profile's four sections. */
export const blocksOf = (shop: ShopProfile, step: number) => [contact, identity, business, settlement][step](shop)
