/*
 * Converts shop applications between the form in which they are sent and the forms that pages
 * show, and makes complete ones for seeded shops. Categories travel as text, with the ids of a
 * path joined by hyphens and the paths by commas; leafIds and boundCates read what filledIn
 * writes. A seeded shop gets its profile only when profileOf is first asked for it, and storeView
 * combines that profile with the live shop.
 */
import type { ApplyDetail, BindInfo, BoundAptitudes, BoundCate, StoreApply } from '@/api/seller/seller/apply'
import { ids, type Call } from '../../../core'
import type { World } from '../../../world'
import { placesIn, regionName } from '../../address/regions'
import { documentUrl } from '../../documents/paths'
import type { Store } from '../../shop/records'
import { branchesOf, documentsFor, ENTER_TYPES, GRADES, STORE_TYPES } from './lists'
import type { StoreProfile } from './records'

/**
 * Keeps the last id of each path, so "1-12-123,2-21-211" gives "123" and "211".
 */
export const leafIds = (paths: string) => ids(paths).map((path) => path.split('-').at(-1))

/**
 * Looks the path up again from its last id. Branches without exactly three levels are dropped,
 * which covers unknown ids with their empty branch.
 */
export const boundCates = (world: World, paths: string): BoundCate[] =>
  branchesOf(world, leafIds(paths))
    .filter((branch) => branch.length === 3)
    .map((branch) => ({
      bindId: branch[2].categoryId,
      goodsCateName: branch.map(({ categoryName }) => categoryName).join(' > '),
      goodsCategoryId1: branch[0].categoryId,
      goodsCategoryId2: branch[1].categoryId,
      goodsCategoryId3: branch[2].categoryId,
    }))

/**
 * Groups the documents by aptitudeId, in the order in which the groups first appear. No documents
 * give an empty list.
 */
export function boundAptitudes(documents: BindInfo[] = []) {
  const groups = new Map<string, BoundAptitudes>()
  for (const { aptitudeId, typeName, ...document } of documents) {
    // The key is text, so the ids 1 and "1" fall into the same group.
    const group = groups.get(`${aptitudeId}`) ?? { aptitudeId, typeName, bindAptitudeOneList: [] }
    group.bindAptitudeOneList!.push({ ...document, picturePathUrl: documentUrl(document.picturePath) })
    groups.set(`${aptitudeId}`, group)
  }
  return [...groups.values()]
}

/** Returns an application with the names and picture addresses that the forms show. */
export const detailOf = (world: World, { bindInfoList, billAccountList, ...sent }: StoreApply): ApplyDetail => ({
  ...sent,
  enterType: Number(sent.enterType),
  enterTypeValue: ENTER_TYPES[Number(sent.enterType)],
  webStoreTypeValue: STORE_TYPES[Number(sent.webStoreType)],
  personCardUpPath: documentUrl(sent.personCardUp),
  personCardDownPath: documentUrl(sent.personCardDown),
  businessLicenseImagePath: documentUrl(sent.businessLicenseImage),
  moreQualification1Path: documentUrl(sent.moreQualification1),
  moreQualification2Path: documentUrl(sent.moreQualification2),
  moreQualification3Path: documentUrl(sent.moreQualification3),
  helpProvince: sent.regionData?.map(({ regionCode }) => regionName(regionCode)),
  storeGoodsCateVOList: boundCates(world, sent.goodsCategoryIds),
  storeBindAptitudeList: boundAptitudes(bindInfoList),
  billAccountDetailVOList: billAccountList,
})

/**
 * The facts that differ between seeded shops; filledIn supplies the rest with fixed values.
 */
interface Sketch extends Pick<Store, 'storeName' | 'webStoreType' | 'areaInfo' | 'address'> {
  contactName: string
  contactPhone: string
  isCompany: boolean
  categoryIds: number[]
}

/** Makes a complete application from a few facts, for seeds. */
export function filledIn(world: World, sketch: Sketch): StoreApply {
  const { storeName, webStoreType, areaInfo, address, contactName, contactPhone, isCompany } = sketch
  // Level 0 is the province, 1 the city and 2 the district. A level that the area text does not
  // give becomes an empty string.
  const code = (level: number) => placesIn(areaInfo)[level]?.regionCode ?? ''
  // Leaves the fields of a company empty for a personal applicant.
  const ofCompany = (text: string) => (isCompany ? text : '')
  // A type 3 shop has no categories, so its application also has no paths and no documents. For
  // others the ids are made unique, because many goods share a category.
  const categoryIds = webStoreType === 3 ? [] : [...new Set(sketch.categoryIds)]
  return {
    enterType: isCompany ? '1' : '0',
    companyName: ofCompany(`${storeName}有限公司`),
    areaInfo,
    companyProvinceCode: code(0),
    companyCityCode: code(1),
    companyAreaCode: code(2),
    companyTownCode: '',
    communityCode: '',
    villageCode: '',
    companyAddress: address,
    contactName,
    contactPhone,
    uniformSocialCreditCode: ofCompany('91331124MA28J3TQ6B'),
    licenseValidityType: isCompany ? 2 : 1,
    businessLicenseValidityStartTime: '',
    businessLicenseValidityEndTime: '',
    personCardNumber: '332528198609150026',
    personCardValidityType: 1,
    personCardValidityStartTime: '2016-10-08',
    personCardValidityEndTime: '2036-10-08',
    legalRepresentativeName: ofCompany(contactName),
    legalRepresentativePhone: ofCompany(contactPhone),
    personCardUp: 'register/card1.png',
    personCardDown: 'register/card2.png',
    businessLicenseImage: ofCompany('register/yyzz.png'),
    moreQualification1: ofCompany('register/lisence.png'),
    moreQualification2: '',
    moreQualification3: '',
    storeName,
    webStoreType,
    webStoreTypeName: STORE_TYPES[webStoreType],
    storeGradeId: GRADES[0].gradeId,
    storeGradeName: GRADES[0].gradeName,
    applyYear: 3,
    applyYearName: '3年',
    assetSize: '20',
    businessStatement: isCompany ? 1 : 2,
    ...(webStoreType === 3 && {
      helpRangeType: 2,
      regionData: [{ regionCode: code(0), children: [{ regionCode: code(1), children: [] }] }],
    }),
    goodsCategoryIds: branchesOf(world, categoryIds)
      .filter((branch) => branch.length === 3)
      .map((branch) => branch.map(({ categoryId }) => categoryId).join('-'))
      .join(','),
    bindInfoList: documentsFor(world, categoryIds, '2023-04-01', '2033-03-31'),
    billPattern: 1,
    billType: 1,
    billDays: '1,15',
    billAccountList: [
      {
        accountId: world.newId(),
        accountType: 1,
        isDefault: 1,
        bankAccountName: contactName,
        bankAccountNumber: '6217001540001234567',
        bankBranch: '中国建设银行',
        provinceCode: code(0),
        cityCode: code(1),
        districtCode: code(2),
        addressAll: areaInfo,
      },
    ],
  }
}

/**
 * Can be undefined, so callers need a fallback.
 */
const ownerOf = (world: World, store: Store) => world.members.find(({ memberId }) => memberId === store.memberId)

/**
 * Payout terms by storeId, which replace the usual ones from filledIn.
 */
const OTHER_TERMS: Record<number, Partial<StoreApply>> = {
  111: { billType: 2, billDays: '2,5' },
  112: { billPattern: 2 },
}

/** Makes the profile of a seeded shop, as if it had applied. */
export function seededProfile(world: World, store: Store): StoreProfile {
  const { storeId } = store
  const owner = ownerOf(world, store)
  // Contact details come from the owner where there is one. The categories are those of the goods
  // that the shop has in the world at this moment.
  const sent = filledIn(world, {
    ...store,
    contactName: owner?.profile.memberTrueName ?? '周建国',
    contactPhone: owner?.memberMobile ?? store.servicePhone,
    isCompany: !store.personal,
    categoryIds: world.goods.filter((goods) => goods.storeId === storeId).map(({ categoryId }) => categoryId),
  })
  const [account] = sent.billAccountList
  // Replaces parts of a copy of the first account. With isDefault 0, the first account stays the
  // only default.
  const spare = {
    accountId: storeId,
    isDefault: 0,
    bankAccountNumber: '6228480320007654321',
    bankBranch: '中国农业银行',
  }
  // Only a shop that is not personal gets the second account.
  if (!store.personal) sent.billAccountList.push({ ...account, ...spare })
  // The special terms must come after the general ones to take effect.
  return { ...sent, ...OTHER_TERMS[storeId], storeId }
}

/** Returns a shop's profile. A seeded shop gets its profile here, on first use. */
export function profileOf(world: World, store: Store): StoreProfile {
  // A shop opened through an application is found here, since openShop has stored its profile.
  const known = world.storeProfiles.find(({ storeId }) => storeId === store.storeId)
  if (known) return known
  // Storing the profile means that later calls return the same object, so changes to it last and
  // its account ids stay the same.
  world.storeProfiles.push(seededProfile(world, store))
  return world.storeProfiles.at(-1)!
}

/** Returns the shop as its seller sees it. */
export function storeView({ world, seller }: Pick<Call, 'world' | 'seller'>) {
  const store = seller()
  // The order of the spreads matters: values of the shop replace those of its application, and the
  // fields after them replace both. A villageCode of 0 becomes an empty string.
  return {
    ...detailOf(world, profileOf(world, store)),
    ...store,
    villageCode: String(store.villageCode || ''),
    webStoreTypeValue: STORE_TYPES[store.webStoreType],
    storeLogoUrl: store.storeLogo,
    vendorMobile: ownerOf(world, store)?.memberMobile,
    storeAuditRemark: { auditState: 2 },
  }
}
