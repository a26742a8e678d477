import { beforeEach, expect, test, vi } from 'vitest'
import { formText, router, usePage } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { copyOf } from '@/utils/copy'
import { blankRow, calculateAttribute, enteredIn } from '../spec/matrix'
import { useMatrix } from '../spec/useMatrix'
import { storeHandOver } from '../stored'
import { editBody } from './body'
import { provideGoodsForm } from './useGoodsForm'

const backend = vi.hoisted(() => ({ answers: {} as Record<string, () => unknown> }))
vi.mock('@/platform/http', async (original) => {
  const http = await original<typeof import('@/platform/http')>()
  return {
    ...http,
    async http({ url, data }: { url: string; data?: { categoryId?: number } }) {
      const answer = await backend.answers[url.split('/').at(-1)! + (data?.categoryId ?? '')]?.()
      if (!answer) throw new http.TransportFailure('lost')
      return { status: 200, data: { state: 200, code: 200, msg: '', data: answer } }
    },
  }
})

const settled = () => new Promise((resolve) => setTimeout(resolve, 10))
const brands = (...ids: number[]) => ({ goodsBrandList: ids.map((brandId) => ({ brandId, brandName: `${brandId}` })) })

beforeEach(() => void (backend.answers = {}))

test.each([
  ['fills in empty fields', '', ['1', '店']],
  ['does not change typed fields', '2', ['2', undefined]],
])('a late response with the pickup point of the shop %s', async (_, typed, held) => {
  backend.answers.detail = async () => ({ deliveryPhone: '1', deliveryAddress: '店' })
  const { result: editor, close } = onPage(() => provideGoodsForm())
  editor.form.deliveryType = ['2']
  editor.refillPickup()
  editor.info.deliveryPhone = typed
  await settled()
  expect([editor.info.deliveryPhone, editor.info.deliveryAddress]).toEqual(held)
  close()
})

test('saving does not wait for brands if the category has not changed', async () => {
  backend.answers.listByCategoryId1 = () => new Promise(() => {})
  const { result: editor, close } = onPage(() => provideGoodsForm())
  editor.info.brandId = 7
  editor.loadBrands(1)
  await editor.brandSettled()
  expect(editor.info.brandId).toBe(7)
  close()
})

test('an unlisted brand stays until the category changes, and returns with a category that lists it', async () => {
  backend.answers = { listByCategoryId1: () => brands(8), listByCategoryId3: () => brands(7) }
  const { result: editor, close } = onPage(() => provideGoodsForm())
  const choose = async (category: number) => (editor.loadBrands(category), editor.brandSettled())
  editor.info.brandId = 7
  await choose(1)
  await settled()
  expect(editor.info.brandId).toBe(7)
  await choose(2)
  expect(editor.info.brandId).toBe('')
  await choose(3)
  expect(editor.info.brandId).toBe(7)

  // The seller changes the category and changes it back while offline.
  editor.loadBrands(2)
  backend.answers = {}
  await choose(3)
  expect(editor.info.brandId).toBe(7)
  close()
})

test('a reload restores typed values over a newer record, and sold pieces do not return to the stock', () => {
  const value = { specValueId: 11, specValue: '大果', imageList: [{ path: 'a.png', url: 'a.png' }] }
  const specInfoList = [{ specId: 1, specName: '果径', isMainSpec: '1', specValueList: [value] }]
  const record = (productStock: number, productPrice = 9, goodsBrief = '脆') => ({
    ...{ goodsName: '雪梨', goodsBrief, specInfoList },
    productList: [{ productId: 5, productPrice, productStock, specInfoList: [value] }],
  })
  const open = (answer: ReturnType<typeof record>, form?: object) =>
    onPage(() => {
      const page = Object.assign(usePage(), { form, above: router.navigate('/seller_goods/index/add_spec')! })
      const editor = provideGoodsForm()
      editor.fill(answer)
      editor.goOn()
      return { page, form: editor.form }
    })

  const before = open(record(50))
  const { page, form } = before.result
  router.back()
  const isTop = vi.spyOn(page, 'isTop', 'get').mockReturnValue(true)
  form.goodsInfo.goodsName = '秋月梨'
  const named = JSON.parse(formText(page.form))
  isTop.mockReturnValue(false)
  const covered = JSON.parse(formText(page.form))
  const [row] = calculateAttribute(specInfoList, record(50).productList, { kind: 1, isCashback: false })
  const data = { specInfoList, productList: [{ ...row, productPrice: 8 }] }
  page.above!.opener.emit('acceptDataFromOpenedPage', { data })
  isTop.mockReturnValue(true)
  const priced = JSON.parse(formText(page.form))
  before.close()

  const sentAfter = (kept: object) => {
    const { result, close } = open(record(48, 7, '甜'), kept)
    const { goodsName, goodsBrief, productList } = editBody(copyOf(result.form), undefined, record(48), record(47, 7))
    close()
    return [goodsName, goodsBrief, productList?.[0].productPrice, productList?.[0].productStock]
  }
  expect(sentAfter(named)).toEqual(['秋月梨', '甜', 7, 47])
  expect(sentAfter(priced)).toEqual(['秋月梨', '甜', 8, 47])
  expect(sentAfter(covered)).toEqual(['秋月梨', '甜', 9, 47])
})

test('goods without specifications: a reload keeps the price and stock that the open editor shows', async () => {
  const record = (productStock: number, productPrice: number) => ({
    ...{ goodsName: '雪梨', brandId: null, specInfoList: null },
    productList: [{ productId: 5, productPrice, productStock }],
  })
  const open = (answer: ReturnType<typeof record>, form?: object) =>
    onPage(() => {
      const page = Object.assign(usePage(), { form })
      const editor = provideGoodsForm()
      editor.fill(answer)
      editor.goOn()
      return { page, editor }
    })
  const { result: before, close } = open(record(50, 9))
  backend.answers.listByCategoryId1 = () => brands(7)
  before.editor.loadBrands(1)
  await before.editor.brandSettled()
  await settled()
  const isTop = vi.spyOn(before.page, 'isTop', 'get').mockReturnValue(true)
  expect(before.editor.kept.typed).toEqual({})
  isTop.mockReturnValue(false)
  const kept = JSON.parse(formText(before.page.form))
  close()

  const { result: after, close: end } = open(record(48, 7), kept)
  const { form } = after.editor
  expect(form.goodsInfo.productList).toMatchObject([{ productPrice: 9, productStock: 50 }])
  form.specGroupList = { specInfoList: [], productList: [{ productId: 5, productPrice: 8, productStock: 50 }] }
  expect(editBody(copyOf(form), undefined, record(48, 7)).productList).toMatchObject([
    { productPrice: 8, productStock: 48 },
  ])
  end()
})

const weight = { specValueId: 11, specValue: '5斤' }
const terms = { kind: 1, yunfeiType: 1, isCashback: false, isConsigned: false, isView: false }

test('a seller can change a price and change it back, although the open editor is reloaded twice', () => {
  const withPrice = (productPrice: number) => ({
    isVirtualGoods: 1,
    specInfoList: [{ specId: 1, specName: '重量', isMainSpec: '0', specValueList: [weight] }],
    productList: [{ ...blankRow(), cashRatio: 0, productId: 5, productPrice, isDefault: 1, specInfoList: [weight] }],
  })
  router.relaunch('/seller_goods/index/edit')
  const page = router.current
  const above = router.navigate('/seller_goods/index/add_spec')!
  Object.assign(page, { above, form: { typed: { products: { saw: [], handOver: withPrice(8) } } } })
  above.form = { entered: enteredIn(withPrice(9)) }
  storeHandOver(withPrice(8))
  const { result: editor, close } = onPage(() => {
    const editor = provideGoodsForm()
    editor.fill(withPrice(9))
    editor.goOn()
    return editor
  }, page)
  const price = () => editor.form.specGroupList && editor.form.specGroupList.productList[0].productPrice
  expect(price()).toBe(8)
  onPage(() => useMatrix(terms), above).result.save()
  expect(price()).toBe(9)
  close()
})

test.each([
  ['without', null],
  ['with', [{ specId: 1, specName: '重量', isMainSpec: '0', specValueList: [weight] }]],
])(
  'goods %s specifications: confirming the unchanged products changes nothing, but unlocks the main pictures',
  (_, specInfoList) => {
    router.relaunch('/seller_goods/index/edit')
    const row = {
      productId: 5,
      productPrice: 9,
      productStock: 50,
      isDefault: 1,
      specInfoList: specInfoList && [weight],
    }
    const { result: editor, close } = onPage(() => {
      const editor = provideGoodsForm()
      editor.fill({ goodsName: '雪梨', isVirtualGoods: 1, specInfoList, productList: [row] })
      editor.goOn()
      return editor
    }, router.current)
    expect(editor.arePicturesLocked).toBe(true)
    editor.editProducts()
    onPage(() => useMatrix(terms), router.current).result.save()
    expect(router.current.path).toBe('/seller_goods/index/edit')
    expect([editor.arePicturesLocked, editor.kept.typed]).toEqual([false, {}])
    close()
  },
)
