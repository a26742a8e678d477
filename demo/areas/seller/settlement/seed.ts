/*
 * Builds starting states for shop applications. `applicantAt` returns a function that takes a
 * world and drives the applicant through the same `apply`, `audit` and `settle` calls in turn, so
 * records are produced by those functions instead of being written by hand. It finds the applicant
 * by mobile, so the member from `makeApplicant` must already be in that world. The category makers
 * supply plain rows for a planned branch and for a very large tree.
 */
import type { StoreApply } from '@/api/seller/seller/apply'
import type { World } from '../../../world'
import { seededMember } from '../../account/seed'
import type { Category } from '../../catalogue/records'
import { memberByMobile } from '../../login/signIn'
import { settle } from '../../payment/payment'
import { apply, audit } from './applications'
import { filledIn } from './profile'

export const APPLICANT = '13800138020'

export const makeApplicant = () => [seededMember(1920, APPLICANT, '叶春兰', 'woman-mint')]

export const REASONS = [
  { reasonContent: '身份证照片不清晰', noPassRemark: '头像面有反光。\n请在光线均匀的地方重新拍摄。' },
  { reasonContent: '网店名称不规范', noPassRemark: '个人网店请以“店”“基地”或“果园”结尾。' },
]

const category = (categoryId: number, categoryName: string, parentId: number, grade: Category['grade']) => ({
  categoryId,
  categoryName,
  parentId,
  grade,
  image: '',
})

/** A category without a third level, on purpose. */
export const makePlanned = () => [category(9001, '非遗文创', 0, 1), category(9002, '传统技艺', 9001, 2)]

/** Makes 3,020 categories: 20 at the first level, 10 below each of them, and 14 below each of those. */
export function manyCategories() {
  // Also serves as the id counter: a row's id is 10,000 plus the rows already present, so ids run
  // from 10000 to 13019 without gaps.
  const all: Category[] = []
  function add(name: string, parentId: number, grade: Category['grade']) {
    // `grade` is 1 to 3 and picks both the number of rows and the suffix, which gives names such
    // as 农货1区, 农货1区1类 and 农货1区1类1号.
    for (let at = 1; at <= [20, 10, 14][grade - 1]; at++) {
      const row = category(10_000 + all.length, `${name}${at}${'区类号'[grade - 1]}`, parentId, grade)
      all.push(row)
      // Runs after the push, so a parent precedes its children: 10000, then 10001 below it, then
      // 10002 to 10015 below that. The check on `grade` ends the recursion at the third level.
      if (grade < 3) add(row.categoryName, row.categoryId, (grade + 1) as 2 | 3)
    }
  }
  add('农货', 0, 1)
  return all
}

/** Makes a starting state in which the applicant's application has reached `step`. */
export const applicantAt =
  (step: 1 | 2 | 3 | 4, { webStoreType = 1, ...more }: Partial<StoreApply> = {}) =>
  (world: World) => {
    // `webStoreType` is taken out of `more` because `isCompany` is derived from it here. The
    // remaining overrides are spread over the finished result further down and so win over
    // whatever `filledIn` returned.
    const sent = filledIn(world, {
      storeName: '春兰家的山货',
      webStoreType: Number(webStoreType),
      areaInfo: '浙江省丽水市松阳县',
      address: '古市镇红旗村水口12号',
      contactName: '叶春兰',
      contactPhone: APPLICANT,
      isCompany: webStoreType === 3,
      categoryIds: world.categories
        .filter(({ categoryName }) => ['蜂蜜', '绿茶'].includes(categoryName))
        .map(({ categoryId }) => categoryId),
    })
    // When several of these states are chosen, the last one replaces the others.
    const applicant = Object.assign(memberByMobile(world, APPLICANT)!, { storeId: 0 })
    // Together with the `storeId` of 0 set above, this returns the applicant to a member without a
    // shop before applying again.
    world.stores = world.stores.filter(({ memberId }) => memberId !== applicant.memberId)
    world.storeApplications = world.storeApplications.filter(({ memberId }) => memberId !== applicant.memberId)
    const application = apply(world, applicant, { ...sent, ...more })
    // An empty list of reasons means approval, so steps 2 and 4 pass none and only step 3 passes
    // `REASONS`.
    if (step > 1) audit(world, application, step === 3 ? REASONS : [])
    // Takes the newest payment as the one for the fee, so nothing may add another payment between
    // the audit and this line.
    if (step === 4) settle(world, world.payments.at(-1)!, 'wx')
  }

/**
 * Fits the second argument of `applicantAt`. Exactly one of the two accounts is the default.
 */
export const WEEKLY_WALLETS: Partial<StoreApply> = {
  billType: 2,
  billDays: '5,2',
  billAccountList: [
    { accountId: 1, accountType: 2, isDefault: 0, alipayName: '叶春兰', alipayAccount: APPLICANT },
    { accountId: 2, accountType: 3, isDefault: 1, weChatWithdrawalType: 2, weChatName: '春兰', weChatAccount: 'ycl88' },
  ],
}
