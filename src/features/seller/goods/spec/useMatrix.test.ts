/*
 * Runs the specification editor on a real router page and watches what it sends to the goods form
 * and whether it lets the seller leave. A reload is imitated by giving the page a saved form
 * before `useMatrix` starts.
 */
import { expect, test } from 'vitest'
import { formText, router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { defaultForm } from '../form/record'
import { storeEdited, storeHandOver } from '../stored'
import { useMatrix } from './useMatrix'

test.each([
  ['9', false, []],
  ['8', false, ['8']],
  ['8', true, ['8']],
])(
  'goods with the price 9: confirming the price %s (after a reload: %s) gives the goods form the new prices %j',
  (productPrice, isReloaded, handed) => {
    router.relaunch('/seller_goods/index/edit')
    const form = router.current
    const page = router.navigate('/seller_goods/index/add_spec')!
    const prices: unknown[] = []
    page.channel.on('acceptDataFromOpenedPage', ({ data }) => {
      // An unchanged editor emits the event without `data`, so the list stays empty. The text "9"
      // counts as equal to the stored number 9.
      if (data) prices.push(data.productList[0].productPrice)
    })
    // The row is already the default, because `save` stops at a table without one.
    const row = { productId: 5, productPrice: 9, isDefault: 1 }
    // With an empty hand-over, the editor falls back to the products of the edited goods.
    storeHandOver()
    storeEdited({ ...defaultForm().goodsInfo, productList: [row] })
    const terms = { kind: 1, yunfeiType: 1, isCashback: false, isConsigned: false, isView: false }
    const typed = { ...row, productPrice }
    if (isReloaded) page.form = { entered: { isVirtualGoods: 1, specInfoList: [], productList: [typed] } }
    const { result: matrix } = onPage(() => useMatrix(terms), page)
    if (!isReloaded) matrix.setRow(0, typed)
    matrix.save()
    expect(prices).toEqual(handed)
    expect(router.current).toBe(form)
  },
)

test('after a reload of the browser, a seller who has changed nothing can go back without a question', () => {
  const value = { specValueId: 11, specValue: '5斤' }
  storeHandOver({
    specInfoList: [{ specId: 1, specName: '重量', isMainSpec: '0', specValueList: [value] }],
    productList: [{ productId: 5, productPrice: 9, specInfoList: [value] }],
  })
  const terms = { kind: 1, yunfeiType: 1, isCashback: false, isConsigned: false, isView: false }
  const open = (form?: object) => {
    const page = Object.assign(router.relaunch('/seller_goods/index/add_spec')!, { form })
    return { page, matrix: onPage(() => useMatrix(terms), page).result }
  }
  // The inner `open` yields the form of a first visit. Its trip through JSON text leaves what a
  // browser keeps, and the outer `open` starts from that.
  const { page, matrix } = open(JSON.parse(formText(open().page.form)))
  expect(page.refusesBack('user')).toBe(false)
  // A real change must still be noticed, which shows that the warning is active after the reload.
  matrix.setRow(0, { ...matrix.rows[0], productPrice: 8 })
  expect(page.refusesBack('user')).toBe(true)
})
