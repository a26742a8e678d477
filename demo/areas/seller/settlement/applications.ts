/*
 * Takes a member's application for a shop from submission to an open shop. The applyStep field
 * carries the state: 1 waits for the audit, 2 is approved with the fee to pay, 3 is refused and 4
 * is open. apply stores the application, audit decides on it and opens a payment, and openShop
 * turns it into a store and a profile. The paySn kept on the application links the settled payment
 * back to it.
 */
import type { ApplyProcess, BindInfo, Entity, RefuseReason, StoreApply } from '@/api/seller/seller/apply'
import { cents, refuse, sameId, timeText, yuan, type Call } from '../../../core'
import type { World } from '../../../world'
import type { Member } from '../../account/records'
import { signIn } from '../../login/signIn'
import { openPayment } from '../../payment/payment'
import { tellSeller } from '../messages/tell'
import { aptitudesFor, gradeOf, STORE_TYPES } from './lists'
import { boundCates, leafIds } from './profile'
import type { StoreApplication } from './records'

/**
 * Marks a payment as an entry fee. The handler of settled payments compares the same value before
 * it opens a shop.
 */
export const FEE = 'settlement'

export const applicationOf = (world: World, { memberId }: Member) =>
  world.storeApplications.find((one) => one.memberId === memberId)

export const ownApplication = ({ world, member }: Pick<Call, 'world' | 'member'>) =>
  applicationOf(world, member()) ?? refuse(255, '您还没有提交入驻申请')

/** Logs a member in as a seller. Without a shop, refuses, but sends the login and the application's state with it. */
export function signInSeller(call: Call, member: Member) {
  // Set before the login, and also for a member without a shop. An existing vendor id is kept.
  member.vendorId ||= call.world.newId()
  const login = signIn(call, member)
  if (member.storeId) return login
  return refuse(267, '您还没有开通网店', { ...login, applyState: applicationOf(call.world, member)?.applyStep ?? 0 })
}

/**
 * Each document that the chosen categories require must be among those sent and have a picture; an
 * entry without a picture counts as absent.
 */
export function checkDocuments(world: World, paths: string, sent: BindInfo[] = []) {
  for (const item of aptitudesFor(world, leafIds(paths)).flatMap((group) => group.aptitudeNameList)) {
    if (!sent.some((one) => sameId(one.aptitudeNameId, item.aptitudeNameId) && one.picturePath))
      refuse(255, `请上传${item.aptitudeName}`)
  }
}

export function apply(world: World, member: Member, sent: StoreApply) {
  const before = applicationOf(world, member)
  if (member.storeId) refuse(255, '您已开通网店')
  // Only a refused application can be sent again.
  if (before && before.applyStep !== 3) refuse(255, '您的入驻申请正在处理中，请勿重复提交')
  // An id that is sent must be that of the member's own earlier application.
  if (sent.applyId && !sameId(sent.applyId, before?.applyId)) refuse(255, '入驻申请不存在')
  if (!sent.contactName || !sent.personCardUp) refuse(255, '请先填写网店信息')
  if (!STORE_TYPES[Number(sent.webStoreType)]) refuse(255, '请选择网店类型')
  if (!gradeOf(sent.storeGradeId)) refuse(255, '请选择网店等级')
  if (world.stores.some(({ storeName }) => storeName === sent.storeName)) refuse(255, '网店名称已被使用')
  checkDocuments(world, sent.goodsCategoryIds, sent.bindInfoList)
  // A new attempt keeps the id of the refused one, but starts again at step 1 without reasons or
  // payment number.
  const application: StoreApplication = {
    applyId: before?.applyId ?? world.newId(),
    memberId: member.memberId,
    sent,
    applyStep: 1,
    refuseReasonList: [],
    paySn: '',
  }
  member.vendorId ||= world.newId()
  // Replaces the earlier application, so a member has at most one, and applicationOf can take the
  // first match.
  world.storeApplications = [...world.storeApplications.filter((one) => one !== before), application]
  return application
}

/**
 * Multiplies in cents to avoid fractions: 300 a year for 3 years gives 900. The grade exists,
 * because apply has checked it.
 */
const feeOf = ({ sent }: StoreApplication) => yuan(cents(gradeOf(sent.storeGradeId)!.price) * Number(sent.applyYear))

/** Approves an application and opens the payment of its fee. If there are reasons, refuses it. */
export function audit(world: World, application: StoreApplication, refuseReasonList: RefuseReason[] = []) {
  // A decision is final: steps 2, 3 and 4 cannot be audited again.
  if (application.applyStep !== 1) refuse(255, '这份申请已经审核过了')
  if (refuseReasonList.length) return void Object.assign(application, { applyStep: 3, refuseReasonList })
  const fee = { memberId: application.memberId, amount: Number(feeOf(application)), purpose: FEE, title: '网店入驻费' }
  // A grade with price 0 goes the same way, with a payment of 0. Without the stored paySn the
  // settled payment would not find its application.
  Object.assign(application, { applyStep: 2, paySn: openPayment(world, [], fee).paySn })
}

/**
 * The grade must be a known one. The fee is computed again from the application, so it equals the
 * amount that audit asked for.
 */
export function processOf(world: World, application: StoreApplication): ApplyProcess {
  const { applyStep, refuseReasonList, paySn, sent } = application
  const { gradeName, price } = gradeOf(sent.storeGradeId)!
  return {
    applyStep,
    gradeName,
    price: `${price}元/年`,
    applyYear: `${sent.applyYear}年`,
    payAmount: feeOf(application),
    paySn,
    webStoreType: Number(sent.webStoreType),
    storeGoodsCateVOList: boundCates(world, sent.goodsCategoryIds),
    refuseReasonList,
  }
}

/** Returns the region of a shop from its application. */
export const regionOf = (sent: Entity) => ({
  provinceCode: sent.companyProvinceCode,
  cityCode: sent.companyCityCode,
  districtCode: sent.companyAreaCode,
  townCode: sent.companyTownCode || 0,
  committeeCode: sent.communityCode || 0,
  villageCode: sent.villageCode || 0,
  areaInfo: sent.areaInfo,
})

export function openShop(world: World, application: StoreApplication) {
  const { sent, memberId } = application
  const owner = world.members.find((member) => member.memberId === memberId)!
  // From here on signInSeller lets the owner in, and apply refuses a further application.
  const storeId = (owner.storeId = world.newId())
  // Takes the top level of each category path. Duplicates are removed below, so two categories
  // under 粮油干货 name it once.
  const names = boundCates(world, sent.goodsCategoryIds).map(({ goodsCateName }) => goodsCateName.split(' > ')[0])
  application.applyStep = 4
  // The clone keeps later changes to the profile out of the application.
  world.storeProfiles.push({ ...structuredClone(sent), applyId: undefined, storeId })
  world.stores.push({
    storeId,
    storeName: sent.storeName,
    storeLogo: '/img/logo/basket-cream.svg',
    storeBanner: `/img/banner/basket-cream.svg?text=${encodeURIComponent(sent.storeName)}`,
    isOwnStore: 0,
    personal: Number(sent.enterType) === 0,
    webStoreType: Number(sent.webStoreType),
    memberId,
    vendorId: owner.vendorId,
    mainBusiness: [...new Set(names)].join('、'),
    notice: '新店开张，欢迎光临。',
    servicePhone: sent.contactPhone,
    ...regionOf(sent),
    address: sent.companyAddress,
    lng: 119.48,
    lat: 28.45,
    openTime: '08:00-20:00',
    followNumber: 0,
    orderFinishedCount: 0,
    descriptionScore: 5,
    serviceScore: 5,
    deliverScore: 5,
    expressFee: 0,
    freeFreightFrom: 0,
    createTime: timeText(),
  })
  tellSeller(world, storeId, '恭喜您的网店开张，快去发布第一件商品吧。', { type: 'goods_news' })
}
