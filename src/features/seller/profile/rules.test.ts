/*
 * Tests the rules behind the seller's profile pages as plain functions: the blocks of the
 * read-only view, the checks and the request of an edited shop, and the small forms. Most cases
 * are table rows that pair an input with the text or the record expected from it. The edited shop
 * goes through `changeForm` first, as its checks and its request both work on that form.
 */
import { expect, test } from 'vitest'
import type { Entity } from '@/api/seller/seller/apply'
import type { ShopProfile } from '@/api/seller/seller/store'
import { cateTree } from '@/components/cates/tree'
import { changeForm, changeMessage, helpStores, profileChange } from './change'
import {
  agreementMarkup,
  categoryFields,
  categoryMessage,
  mobileChangeMessage,
  passwordChangeMessage,
  renewalAmount,
} from './forms'
import { blocksOf } from './viewer'

/**
 * Flattens the blocks of all four steps into titles and `label=value` strings. A fact without a
 * value keeps its row and ends with `=`, so a row that is shown empty differs from one that is
 * left out.
 */
const shown = (shop: ShopProfile) =>
  [0, 1, 2, 3]
    .flatMap((step) => blocksOf(shop, step))
    .flatMap(({ title, facts }) => [title, ...facts.map(([label, value]) => `${label}=${value ?? ''}`)])

// The second column lists rows that must appear, the third rows that must not. Thus `法定代表人姓名=` is
// expected for type 1, where the name is merely empty, but not for type 2, which has no such row.
test.each<[ShopProfile, string[], string[]]>([
  [
    { enterType: 0 },
    ['身份证信息', '结算类型=按订单结算'],
    ['营业执照信息', '经营店铺名称=', '补充认证信息', '结算日=', '经营类目'],
  ],
  [{ enterType: 2 }, [], ['身份证信息', '法定代表人身份信息', '法定代表人姓名=']],
  [
    { enterType: 1, licenseValidityType: 2, personCardValidityType: 2 },
    ['营业期限=长期', '身份证有效期=长期', '法定代表人姓名='],
    ['身份证开始有效期='],
  ],
  [{ enterType: 1, moreQualification2Path: 'b.png' }, ['补充认证纸质=b.png'], ['补充认证纸质=', '营业期限=-']],
  [{ webStoreType: 3, helpRangeType: 1, helpProvince: ['浙江省'] }, ['对口帮扶地=全国'], ['结算账号']],
  [{ webStoreType: 100, billPattern: 1, billType: 2 }, ['结算账号', '结算方式=按周结算'], ['对口帮扶地=']],
])('the profile of a shop with %j shows %j, but not %j', (shop, present, absent) => {
  expect(shown(shop)).toEqual(expect.arrayContaining(present))
  // Whole strings are compared, so `补充认证纸质=` can be forbidden while `补充认证纸质=b.png` is required.
  expect(shown(shop).filter((row) => absent.includes(row ?? ''))).toEqual([])
})

/**
 * The least that passes the first two checks; later cases add to it to reach the checks behind
 * them.
 */
const graded: ShopProfile = { storeGradeId: 1, applyYear: 2 }
const licence = {
  aptitudeNameId: 1,
  aptitudeName: '许可证',
  picturePath: 'a',
  picturePathUrl: '/a',
  validityDateStart: '2020-01-01',
  validityDateEnd: '',
}
/**
 * The licence has a start date but an empty end date, which is the gap that the check should
 * report.
 */
const undated = [{ aptitudeId: 1, typeName: '食品', bindAptitudeOneList: [licence] }]

// The rows follow the order of the checks. With days and licence dates both missing, the message
// about the days wins, so the licence case uses another `billPattern` to get past it. The last row
// has the same gaps but belongs to a union shop, for which both checks are skipped.
test.each<[string, ShopProfile, string | undefined]>([
  ['without a grade', {}, '请选择网店等级！'],
  ['without an opening period', { storeGradeId: 1 }, '请选择开店时长！'],
  ['with only a grade and an opening period', graded, undefined],
  ['paid by period, without days', { ...graded, billPattern: 1, storeBindAptitudeList: undated }, '请选择结算日！'],
  ['with an undated licence', { ...graded, billPattern: 2, storeBindAptitudeList: undated }, '请选择许可证结束有效期'],
  [
    'for paired assistance (对口帮扶), without payment days and licence dates',
    { ...graded, webStoreType: 3, billPattern: 1, storeBindAptitudeList: undated },
    undefined,
  ],
])('checks an edited shop %s', (_, shop, message) => expect(changeMessage(changeForm(shop))).toBe(message))

/**
 * Builds only the two fields that `helpStores` reads, hence the cast.
 */
const region = (regionCode: string, ...children: object[]) =>
  ({ regionCode, children }) as Parameters<typeof helpStores>[0][0]

test('each supported region is sent as one record with the codes of all levels above it', () => {
  // The fourth level has an empty code. It must become `null` and keep its place, otherwise `v`
  // would move up and be sent as the town. The sibling `d` ends at the second level, so its record
  // has two codes.
  const village = region('p', region('c', region('a', region('', region('v', region('7'))))), region('d'))
  expect(helpStores([village, region('q')])).toEqual([
    { provinceCode: 'p', cityCode: 'c', areaCode: 'a', townCode: null, communityCode: 'v', storeId: '7' },
    { provinceCode: 'p', cityCode: 'd' },
    { provinceCode: 'q' },
  ])
})

test('an edited shop sends only complete category paths; a union shop (对口帮扶馆) sends regions instead', () => {
  const node = (categoryId: number, grade: number, children?: never[] | object[]) => ({
    categoryId,
    categoryName: '',
    grade,
    children: children as [],
  })
  // Two paths are ticked, but the second ends at its second level. Only paths of three levels are
  // sent, so `1-11-112` is left.
  const tree = cateTree(
    [node(1, 1, [node(11, 2, [node(111, 3), node(112, 3)])]), node(2, 1, [node(21, 2)])],
    [
      { goodsCategoryId1: 1, goodsCategoryId2: 11, goodsCategoryId3: 112 },
      { goodsCategoryId1: 2, goodsCategoryId2: 21, goodsCategoryId3: 0 },
    ],
  )
  // The form and the entity disagree on `webStoreType`, so the result shows which one wins, while
  // `areaInfo` comes from the entity alone.
  const body = (webStoreType: number) =>
    profileChange(
      changeForm({ webStoreType, billAccountDetailVOList: [{ accountType: 2, isDefault: 1, createTime: 'then' }] }),
      tree,
      { webStoreType: 2, areaInfo: '松阳' } as unknown as Entity,
      { helpRangeType: 1 },
    )
  const both = { areaInfo: '松阳', billPattern: 0, applyId: undefined }
  // The form's type 1 replaces the entity's 2, because the form's fields are spread later.
  expect(body(1)).toMatchObject({ ...both, webStoreType: 1, goodsCategoryIds: '1-11-112' })
  // The key itself must be missing for an ordinary shop, not just empty.
  expect(body(1)).not.toHaveProperty('helpStoreDTOList')
  // The help range has no `regionData`, so both lists fall back to empty ones.
  expect(body(3)).toMatchObject({
    ...both,
    goodsCategoryIds: '',
    helpRangeType: 1,
    regionData: [],
    helpStoreDTOList: [],
  })
  // The loaded account had type 2 and a creation time. It is sent with type 1, and without the
  // time.
  expect(body(3).billAccountList).toEqual([{ accountType: 1, isDefault: 1 }])
})

// Each row calls its function while the table is built, so the test itself only compares the
// result. Where an input breaks two rules, such as a missing code together with a short number,
// the row also fixes which message comes first. The agreement row shows that tags are restored in
// either case, while `&amp;` and `&quot;` stay escaped.
test.each([
  [
    'a code is missing',
    mobileChangeMessage({ oldMobileCode: '1', newMobileCode: '', newMobile: '13' }),
    '请输入验证码',
  ],
  [
    'a mobile number is too short',
    mobileChangeMessage({ oldMobileCode: '1', newMobileCode: '2', newMobile: '13' }),
    '请输入11位数手机号',
  ],
  ['the passwords are empty', passwordChangeMessage({ oldPwd: '', newPwd: '', confirmPwd: '' }), '请输入当前登录密码'],
  [
    'the new passwords differ',
    passwordChangeMessage({ oldPwd: 'a', newPwd: 'b', confirmPwd: 'B' }),
    '新密码与确认密码不一致',
  ],
  [
    'the new password equals the old one',
    passwordChangeMessage({ oldPwd: 'a', newPwd: 'a', confirmPwd: 'a' }),
    undefined,
  ],
  ['a category’s position is negative', categoryMessage({ name: '茶', sort: '-1', shown: true }), '排序值不能小于0'],
  [
    'a category has no position',
    categoryFields({ name: '茶', sort: '', shown: false }),
    { innerLabelName: '茶', innerLabelSort: 0, isShow: 0 },
  ],
  ['a renewal costs a fraction', renewalAmount(19.9, 3), 59.7],
  ['a renewal is free', renewalAmount(0, 3), 0],
  ['a renewal has no years yet', renewalAmount(300), undefined],
  [
    'an agreement has escaped tags and other entities',
    agreementMarkup('&LT;p&gt;a &amp; b&quot;'),
    '<p>a &amp; b&quot;',
  ],
])('in the forms of a seller, if %s, the result is %j', (_, found, expected) => expect(found).toEqual(expected))
