import { beforeEach, expect, test } from 'vitest'
import type { ApplyDetail, Entity, HelpRange } from '@/api/seller/seller/apply'
import { cateTree, sizeOf, tickedAsBound } from '@/components/cates/tree'
import {
  businessDraft,
  businessForm,
  saveBill,
  saveBusinessDraft,
  withEntered,
} from '@/features/seller/shared/profile/business'
import { clearMemberStorage, storage } from '@/platform/storage'
import { applicationMessage, cateApply, storeApply } from './application'
import { isFree } from './result'

const node = (categoryId: number, ...children: object[]) => ({
  categoryId,
  categoryName: '类',
  grade: String(categoryId).length,
  children: children as [],
})
const market = [node(1, node(11, node(111))), node(2, node(21))]
const bound = (a: number, b: number, c: number) => [
  { bindId: 1, goodsCateName: '', goodsCategoryId1: a, goodsCategoryId2: b, goodsCategoryId3: c },
]
const permit = {
  aptitudeNameId: 5,
  aptitudeName: '许可证',
  picturePath: 'p',
  validityDateStart: 's',
  validityDateEnd: 'e',
}
const documents = (more = {}) => [
  { aptitudeId: 4, typeName: '食品', bindAptitudeOneList: [{ ...permit, picturePathUrl: '/p', ...more }] },
]
const refused: ApplyDetail = {
  applyId: 9,
  webStoreType: 1,
  storeGradeId: 1,
  applyYear: 2,
  businessStatement: 0,
  billPattern: 1,
  billType: 2,
  billDays: '5,2',
  billAccountDetailVOList: [{ accountType: 2, isDefault: 1, alipayName: '陈', createTime: 't', createVendorId: 3 }],
  storeGoodsCateVOList: bound(1, 11, 111),
  storeBindAptitudeList: documents(),
}

function application(more: ApplyDetail = {}, isShop = false) {
  const detail = { ...refused, ...more }
  const tree = cateTree(market, detail.storeGoodsCateVOList ?? [])
  return { form: businessForm(detail), tree, enterType: String(detail.enterType), isShop }
}
const sent = (more?: ApplyDetail) =>
  JSON.parse(
    JSON.stringify(storeApply(application(more), { contactName: '陈', webStoreType: 100 } as unknown as Entity, {})),
  )

test.each<[string, ApplyDetail, string?, boolean?]>([
  ['that is complete', {}],
  ['without a grade', { storeGradeId: '', applyYear: '' }, '请选择网店等级！'],
  ['without an opening period', { applyYear: '' }, '请选择开店时长！'],
  ['without a declaration', { businessStatement: '' }, '请选择经营主体自我声明'],
  ['without payment days', { billDays: '' }, '请选择结算日！'],
  ['without payment days or pattern', { billDays: '', billPattern: undefined }],
  [
    'for paired assistance (对口帮扶), without payment days and pictures',
    { billDays: '', webStoreType: 3, storeBindAptitudeList: documents({ picturePathUrl: '' }) },
  ],
  ['with a category of the second level', { storeGoodsCateVOList: bound(2, 21, 0) }, '经营类型必须选到第三级类目！'],
  ['of enterType 2, which has no categories', { storeGoodsCateVOList: bound(2, 21, 0), enterType: 2 }],
  ['without categories', { storeGoodsCateVOList: [] }],
  ['of an existing shop, without categories', { storeGoodsCateVOList: [], applyYear: '' }, '请选择经营类目！', true],
  ['without a picture of a document', { storeBindAptitudeList: documents({ picturePathUrl: '' }) }, '请上传许可证'],
  [
    'without the end date of a document',
    { storeBindAptitudeList: documents({ validityDateEnd: '' }) },
    '请选择许可证结束有效期',
  ],
])('checks an application %s', (_, more, message = undefined, isShop = false) =>
  expect(applicationMessage(application(more, isShop), { helpRangeType: 1 })).toBe(message),
)

test('a union shop must choose the regions that it supports', () => {
  const message = (help: HelpRange) => applicationMessage(application({ webStoreType: 3 }), help)
  expect(message({ helpRangeType: 2, regionData: [] })).toBe('请选择对口帮扶地')
  expect(message({ helpRangeType: 2, regionData: [{ regionCode: '33', children: [] }] })).toBeUndefined()
})

test('a refused application is submitted again unchanged, with the shop type of the second step', () => {
  expect(sent()).toMatchObject({ applyId: 9, contactName: '陈', webStoreType: 1, goodsCategoryIds: '1-11-111' })
  expect(sent()).toMatchObject({ billType: 2, billDays: '5,2', bindInfoList: [{ ...permit, aptitudeId: 4 }] })
  expect(sent().billAccountList).toEqual([{ accountType: 2, isDefault: 1, alipayName: '陈' }])
  expect(sent({ applyId: '' })).not.toHaveProperty('applyId')
  expect(sent()).not.toHaveProperty('regionData')
})

test('a union shop sends regions, but no categories or documents', () => {
  expect(sent({ webStoreType: 3 })).toMatchObject({ goodsCategoryIds: '', regionData: [] })
  expect(sent({ webStoreType: 3 })).not.toHaveProperty('bindInfoList')
  const asked = cateApply(application({ webStoreType: 3 }, true), { helpRangeType: 1 })
  expect(asked).toEqual({ goodsCateIds: '', helpRangeType: 1, regionData: [] })
})

test('an uploaded picture stays with its document when a new document is listed before it', () => {
  const bare = (aptitudeId: number) => ({
    aptitudeId,
    typeName: '',
    aptitudeNameList: [{ aptitudeNameId: 5, aptitudeName: '' }],
  })
  const groups = withEntered([bare(3), bare(4)], businessForm(refused).picList)
  expect(groups.map((group) => group.aptitudeNameList[0].path)).toEqual([undefined, 'p'])
})

beforeEach(() => storage.set('USER_ACCESS_TOKEN', 'token'))

test('the draft stores that payment is weekly, but no days or accounts; a draft of the wrong shape is ignored', () => {
  const { form, tree } = application()
  saveBusinessDraft(form, tree)
  expect(businessDraft()).toMatchObject({
    cate_list: tree,
    form: { picList: form.picList, accounts: [{ accountType: 1 }], cycle: { jiesuan_type_index: 1, selectedWeek: [] } },
  })
  const good = storage.get<object>('cacheRegisterFrm2')
  for (const wrong of [7, { ...good, cate_list: [null] }, { ...good, picList: [{}] }]) {
    storage.set('cacheRegisterFrm2', wrong)
    expect(businessDraft()).toBeUndefined()
  }
})

test('a first application’s bank account is stored apart from the draft, and deleted at logout', () => {
  const { form, tree } = application()
  saveBusinessDraft(form, tree)
  saveBill(form)
  expect(businessDraft()?.form).toMatchObject({ accounts: [{ alipayName: '陈' }], cycle: { selectedWeek: ['5', '2'] } })
  const onPhone = () => JSON.stringify(Object.entries(localStorage))
  expect(onPhone()).toContain('alipayName')
  clearMemberStorage()
  expect(onPhone()).not.toContain('alipayName')
})

test('the draft of a large category tree keeps only the ticks, which are restored in the full tree', () => {
  const large = [...market, ...Array.from({ length: 500 }, (_, at) => ({ ...node(3), categoryId: 1000 + at }))]
  const tree = cateTree(large, bound(1, 11, 111))
  saveBusinessDraft(businessForm(), tree)
  const { cate_list, isWhole } = businessDraft()!
  expect([sizeOf(cate_list), isWhole]).toEqual([3, false])
  expect(cateTree(large, tickedAsBound(cate_list))).toEqual(tree)
})

test('a fee is free if the first number in its text is 0', () =>
  expect(['0.00', 0, '0.50', '1,280.00元', '面议'].map(isFree)).toEqual([true, true, false, false, false]))
