import { expect, test, vi } from 'vitest'
import { cateTree } from '@/components/cates/tree'
import { useUploadingDocuments } from '@/components/upload/documents'
import { businessForm, saveBusinessDraft } from '@/features/seller/shared/profile/business'
import { router } from '@/platform/page'
import { Page } from '@/platform/page/page'
import { onPage } from '@/platform/page/testing'
import { storage } from '@/platform/storage'
import { question } from '@/platform/ui'
import { shownToast } from '@/platform/ui/shown'
import { useRegisterStore } from '@/store/modules/register'
import { useApplication } from './useApplication'

const backend = vi.hoisted(() => ({
  documents: undefined as object[] | undefined,
  sent: [] as object[],
  refuses: true,
}))

vi.mock('@/platform/http', async (original) => {
  const http = await original<typeof import('@/platform/http')>()
  const answer = (url: string, data: object) => {
    if (url.endsWith('saveApply')) backend.sent.push(data)
    if (!url.endsWith('getAptitudeList')) return []
    if (!backend.documents) throw new http.TransportFailure('lost')
    return backend.documents
  }
  const reply = (state: number, data: unknown) => ({ status: 200, data: { state, msg: '', data } })
  const states = (): Record<string, number> => (backend.refuses ? { saveApply: 500, process: 255 } : {})
  return {
    ...http,
    http: async ({ url, data }: { url: string; data: object }) =>
      reply(states()[url.split('/').at(-1)!] ?? 200, answer(url, data)),
  }
})

const node = (categoryId: number, ...children: object[]) => ({
  ...{ categoryId, categoryName: '类', grade: String(categoryId).length, children: children as [] },
})
const bound = [{ goodsCategoryId1: 1, goodsCategoryId2: 11, goodsCategoryId3: 111 }]
const group = (aptitudeId: number) => ({
  ...{ aptitudeId, typeName: '食品', aptitudeNameList: [{ aptitudeNameId: aptitudeId, aptitudeName: '许可证' }] },
})

test('a restored draft cannot be submitted before the documents for its categories have loaded', async () => {
  storage.set('USER_ACCESS_TOKEN', 'token')
  storage.set('storeInfo', { contactName: '陈' })
  const form = businessForm({ storeName: '店', storeGradeId: 1, applyYear: 1, businessStatement: 1, billPattern: 2 })
  saveBusinessDraft(form, cateTree([node(1, node(11, node(111)))], bound))

  const page = new Page('/seller_register/operate/index/index', { enterType: '0' })
  const { result, close } = onPage(() => useApplication(() => true), page)
  result.form.cycle.changesubmitTypeindex = 2
  await result.submit()
  expect(backend.sent).toEqual([])

  backend.documents = [group(4)]
  void result.submit()
  await vi.waitFor(() => expect(result.form.picList).toHaveLength(1))
  expect(backend.sent).toEqual([])
  close()
})

test('a first application is restored when its page reopens; the submit deletes its stored bank account', async () => {
  Object.assign(backend, { documents: [], refuses: false })
  storage.set('USER_ACCESS_TOKEN', 'token')
  storage.set('storeInfo', { contactName: '陈' })
  saveBusinessDraft(businessForm({ storeName: '店', storeGradeId: 1, applyYear: 1 }), [])
  const open = () =>
    onPage(() => useApplication(() => true), new Page('/seller_register/operate/index/index', { enterType: '2' }))
  const first = open()
  first.result.form.formModel.businessStatement = 2
  first.result.form.accounts[0].bankAccountNumber = '6217'
  first.result.form.cycle.selectedDays.push('15')
  first.page.fire('back', 'user')
  first.close()
  const kept = () => storage.get('applicationBill')
  expect(kept()).toBeDefined()
  const { result, page, close } = open()
  await result.submit()
  expect(backend.sent.at(-1)).toMatchObject({
    ...{ businessStatement: 2, billDays: '15' },
    billAccountList: [{ bankAccountNumber: '6217' }],
  })
  page.fire('hide')
  expect(kept()).toBeUndefined()
  close()
  Object.assign(backend, { documents: undefined, sent: [], refuses: true })
})

test('an existing shop that unticks a new category again can leave without a warning', async () => {
  storage.set('USER_ACCESS_TOKEN', 'token')
  backend.documents = [group(4)]
  const below = router.relaunch('/seller_shops/operate/index')
  const page = router.navigate('/seller_register/operate/index/index?fromPage=shop')!
  page.scroller = document.createElement('div')
  const { result, close } = onPage(() => useApplication(() => true), page)
  const { categories, form } = result
  await vi.waitFor(() => expect(categories.treeLoad.data).toBeDefined())
  page.scroller.dispatchEvent(new Event('pointerdown'))
  async function tick(bound: object[]) {
    useRegisterStore().SetCate(cateTree([node(1, node(11, node(111)))], bound as never))
    categories.changeChks()
    await vi.waitFor(() => expect(form.picList).toHaveLength(bound.length))
  }
  await tick(bound)
  expect(router.back()).toBe(false)
  question.value!.answer(false)
  await tick([])
  expect(router.back()).toBe(true)
  expect(router.current).toBe(below)
  close()
  backend.documents = undefined
})

test('ticking another category or searching keeps entered documents; an upload must end before a submit', async () => {
  storage.set('USER_ACCESS_TOKEN', 'token')
  const page = new Page('/seller_register/operate/index/index', { enterType: '0', fromPage: 'shop' })
  const { result, close } = onPage(() => ({ ...useApplication(() => true), uploading: useUploadingDocuments() }), page)
  const { form, categories, uploading, submit } = result
  await vi.waitFor(() => expect(categories.treeLoad.data).toBeDefined())
  useRegisterStore().SetCate(cateTree([node(1, node(11, node(111)))], bound))
  backend.documents = [group(4)]
  categories.changeChks()
  await vi.waitFor(() => expect(form.picList).toHaveLength(1))
  const entered = { url: '/img/a', path: 'a', validityDateStart: '2026-01-01', validityDateEnd: '2030-01-01' }
  Object.assign(form.picList[0].aptitudeNameList[0], entered)

  backend.documents = [group(4), group(6)]
  categories.changeChks()
  await vi.waitFor(() => expect(form.picList).toHaveLength(2))
  categories.search('果')
  expect(form.picList[0].aptitudeNameList[0]).toMatchObject(entered)

  Object.assign(form.picList[1].aptitudeNameList[0], entered)
  uploading.add(Symbol())
  void submit()
  await vi.waitFor(() => expect(shownToast.value?.text).toBe('请等待图片上传完成'))
  close()
})

test('a first application that failed with an error is submitted again without a duplicate warning', async () => {
  storage.set('USER_ACCESS_TOKEN', 'token')
  storage.set('storeInfo', { contactName: '陈' })
  saveBusinessDraft(businessForm({ storeName: '店', storeGradeId: 1, applyYear: 1, businessStatement: 1 }), [])
  const page = new Page('/seller_register/operate/index/index', { enterType: '2' })
  const { result, close } = onPage(() => useApplication(() => true), page)
  result.form.cycle.changesubmitTypeindex = 2
  await result.submit()
  await result.submit()
  expect(backend.sent).toHaveLength(2)
  close()
})
