import { expect, test, vi } from 'vitest'
import { cateTree } from '@/components/cates/tree'
import { businessForm, saveBusinessDraft } from '@/features/seller/shared/profile/business'
import { Page } from '@/platform/page/page'
import { onPage } from '@/platform/page/testing'
import { storage } from '@/platform/storage'
import { useApplication } from './useApplication'

const backend = vi.hoisted(() => ({ documents: undefined as object[] | undefined, sent: [] as object[] }))

vi.mock('@/platform/http', async (original) => {
  const http = await original<typeof import('@/platform/http')>()
  const answer = (url: string, data: object) => {
    if (url.endsWith('saveApply')) backend.sent.push(data)
    if (!url.endsWith('getAptitudeList')) return []
    if (!backend.documents) throw new http.TransportFailure('lost')
    return backend.documents
  }
  const ok = (data: unknown) => ({ status: 200, data: { state: 200, code: 200, msg: '', data } })
  return { ...http, http: async ({ url, data }: { url: string; data: object }) => ok(answer(url, data)) }
})

test('an application waits for the documents that the ticks of its draft need', async () => {
  storage.set('USER_ACCESS_TOKEN', 'token')
  storage.set('storeInfo', { contactName: '陈' })
  const node = (categoryId: number, ...children: object[]) => ({
    ...{ categoryId, categoryName: '类', grade: String(categoryId).length, children: children as [] },
  })
  const form = businessForm({ storeName: '店', storeGradeId: 1, applyYear: 1, businessStatement: 1, billPattern: 2 })
  const bound = [{ goodsCategoryId1: 1, goodsCategoryId2: 11, goodsCategoryId3: 111 }]
  saveBusinessDraft(form, cateTree([node(1, node(11, node(111)))], bound))

  const page = new Page('/seller_register/operate/index/index', { enterType: '0' })
  const { result, close } = onPage(() => useApplication(() => true), page)
  result.form.cycle.changesubmitTypeindex = 2
  await result.submit()
  expect(backend.sent).toEqual([])

  const permit = { aptitudeNameId: 5, aptitudeName: '许可证' }
  backend.documents = [{ aptitudeId: 4, typeName: '食品', aptitudeNameList: [permit] }]
  void result.submit()
  await vi.waitFor(() => expect(result.form.picList).toHaveLength(1))
  expect(backend.sent).toEqual([])
  close()
})
