/*
 * Handles two kinds of audit for a shop: changes of its profile and applications for more
 * categories. A submitted change waits in world.profileChanges in step 1 and does not touch the
 * shop. Only an approval copies it into the profile and the store, while a refusal just records
 * the reasons. Applications follow the same pattern and add to the profile when approved. The
 * profile pages read the result through shopProfile, which joins the stored view with the fee, the
 * payment and the audit's outcome.
 */
import type { ApplyProcess, RefuseReason } from '@/api/seller/seller/apply'
import type { AuditRemark, ProfileChange } from '@/api/seller/seller/store'
import { cents, ids, refuse, timeText, yuan, type Call } from '../../../core'
import type { World } from '../../../world'
import { METHODS } from '../../payment/payment'
import type { Store } from '../../shop/records'
import { tellSeller } from '../messages/tell'
import { checkDocuments, FEE, regionOf } from '../settlement/applications'
import { gradeOf, STORE_TYPES } from '../settlement/lists'
import { profileOf, storeView } from '../settlement/profile'

/**
 * A shop can neither move into one of these types nor leave it.
 */
const FIXED_TYPES = [3, 100]

/**
 * The first match is enough, because submitChange removes a shop's earlier change before it adds
 * the next one.
 */
export const changeOf = (world: World, { storeId }: Store) =>
  world.profileChanges.find((one) => one.storeId === storeId)

/**
 * Leaves vendorMobile out of what is stored, so approving a change cannot overwrite the mobile
 * number in the profile. The checks come before any write, so a refused submission leaves the
 * earlier change in place.
 */
export function submitChange(world: World, store: Store, { vendorMobile: _, ...sent }: ProfileChange) {
  const before = changeOf(world, store)
  const type = Number(sent.webStoreType)
  if (before?.applyStep === 1) refuse(255, '网店信息正在审核中，请勿重复提交')
  if (!sent.contactName || !sent.personCardUp) refuse(255, '请先填写网店信息')
  if (!STORE_TYPES[type]) refuse(255, '请选择网店类型')
  // Compares both the new and the present type. Keeping a fixed type passes, since the types are
  // then equal.
  if (type !== store.webStoreType && [type, store.webStoreType].some((one) => FIXED_TYPES.includes(one)))
    refuse(255, '该网店类型不能更改')
  checkDocuments(world, sent.goodsCategoryIds, sent.bindInfoList)
  world.profileChanges = world.profileChanges.filter((one) => one !== before)
  // Nothing has been decided yet, so there is no result to look at and visited starts as true. The
  // decision sets it to false.
  const undecided = { auditTime: '', auditInfo: '', refuseReasonList: [], visited: true }
  world.profileChanges.push({ ...undecided, storeId: store.storeId, sent, applyStep: 1, submitTime: timeText() })
}

function takeOver(world: World, store: Store, sent: ProfileChange) {
  const profile = profileOf(world, store)
  const { storeId, storeName } = store
  // Remembers the grade and the years, which a change must not alter, and writes them back over
  // the sent values together with the shop's id and name.
  const { storeGradeId, storeGradeName, applyYear } = profile
  Object.assign(profile, sent, { storeId, storeName, storeGradeId, storeGradeName, applyYear })
  // Must run before anything else updates the store's area, since the comparison needs the old
  // value. An unchanged area keeps its present region fields.
  if (sent.areaInfo !== store.areaInfo) Object.assign(store, regionOf(sent))
  Object.assign(store, { address: sent.companyAddress, webStoreType: Number(sent.webStoreType) })
}

/**
 * Steps 2 and 4 both approve and take the change over, and 3 refuses. Only a change in step 1 can
 * be decided, so a second decision on the same change is refused.
 */
export function decideChange(world: World, store: Store, applyStep: 2 | 3 | 4, reasons: RefuseReason[]) {
  const change = changeOf(world, store)
  if (change?.applyStep !== 1) refuse(255, '没有待审核的网店信息')
  const outcome = applyStep === 3 ? { refuseReasonList: reasons } : { auditInfo: '资料齐全，予以通过' }
  Object.assign(change, outcome, { applyStep, auditTime: timeText(), visited: false })
  if (applyStep !== 3) takeOver(world, store, change.sent)
  const verdict = applyStep === 3 ? '未通过审核，请查看原因' : '已通过审核'
  tellSeller(world, store.storeId, `您修改的网店信息${verdict}。`, { type: 'seller_system_news' })
}

/**
 * Without a change the step is 0 and the other fields are undefined, which auditRemark relies on
 * for its defaults.
 */
export function changeProcess(world: World, store: Store): ApplyProcess {
  const { applyStep = 0, submitTime, auditTime, auditInfo, refuseReasonList } = changeOf(world, store) ?? {}
  return { applyStep, submitTime, auditTime, auditInfo, refuseReasonList }
}

function auditRemark(world: World, store: Store): AuditRemark {
  const {
    applyStep,
    submitTime = store.createTime,
    auditTime = store.createTime,
    ...more
  } = changeProcess(world, store)
  // Reduces the steps to three states. Steps 0, 2 and 4 all count as approved, so a shop that
  // never changed its profile shows as approved at its creation time.
  const auditState = applyStep === 1 || applyStep === 3 ? applyStep : 2
  return {
    auditState,
    auditStateValue: { 1: '待审核', 2: '审核通过', 3: '审核不通过' }[auditState],
    submitTime,
    auditTime,
    passRemark: more.auditInfo ?? '欢迎入驻',
    refuseReasonList: more.refuseReasonList,
  }
}

/** Returns the shop with everything that its profile pages show. */
export function shopProfile(call: Pick<Call, 'world' | 'seller'>) {
  const { world } = call
  const view = storeView(call)
  // The price is per year: a grade at 100.00 for 2 years gives 20000 cents. A fee of zero leaves
  // the payment code and name empty.
  const fee = cents(gradeOf(view.storeGradeId)!.price) * Number(view.applyYear)
  // With billType 2 the numbers are weekdays starting at 1 for Monday, so 1 and 3 become 周一、周三.
  // Otherwise they are days of the month.
  const days = ids(view.billDays).map(Number)
  const paid = world.payments.find((one) => one.purpose === FEE && one.paid && one.memberId === view.memberId)
  return {
    ...view,
    openTime: view.applyYear,
    payAmount: yuan(fee),
    paymentCode: !fee ? '' : paid?.payMethod === 'alipay' ? 'ALIPAY' : 'WXPAY',
    paymentName: !fee ? '' : METHODS[paid?.payMethod ?? 'wx']?.payMethodName,
    videoNum: world.works.filter(({ storeId }) => storeId === view.storeId).length,
    billCycle: days.map((day) => (view.billType === 2 ? `周${'一二三四五六日'[day - 1]}` : `${day}日`)).join('、'),
    storeAuditRemark: auditRemark(world, call.seller()),
  }
}

/** Decides on an application. If approved, adds its categories and documents to the shop's profile. */
export function decideCategories(world: World, store: Store, bindMark: string | undefined, refuseReason?: string) {
  // Without a bindMark, takes the shop's first waiting application in the list.
  const application =
    world.cateApplications.find(
      (one) => one.storeId === store.storeId && one.state === 1 && (!bindMark || one.bindMark === bindMark),
    ) ?? refuse(255, '没有待审核的经营类目')
  Object.assign(application, {
    state: refuseReason ? 3 : 2,
    auditTime: timeText(),
    refuseReason: refuseReason ?? '资质齐全',
  })
  if (refuseReason) return
  const profile = profileOf(world, store)
  // The application's documents come last on purpose. The map below keeps one document per
  // aptitudeNameId, and the later one replaces the earlier.
  const documents = [...(profile.bindInfoList ?? []), ...(application.bindInfoList ?? [])]
  // Joins both lists and drops duplicates, so 1,2 and 2,3 become 1,2,3.
  profile.goodsCategoryIds = [...new Set(ids(`${profile.goodsCategoryIds},${application.goodsCateIds}`))].join(',')
  profile.bindInfoList = [...new Map(documents.map((one) => [String(one.aptitudeNameId), one])).values()]
}
