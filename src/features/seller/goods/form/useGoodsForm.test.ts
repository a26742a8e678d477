import { beforeEach, expect, test, vi } from 'vitest'
import { onPage } from '@/platform/page/testing'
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
  ['it fills an untouched one', '', ['1', '店']],
  ['what was typed meanwhile is not mixed with it', '2', ['2', undefined]],
])("the shop's pickup point comes late: %s", async (_, typed, held) => {
  backend.answers.detail = async () => ({ deliveryPhone: '1', deliveryAddress: '店' })
  const { result: editor, close } = onPage(() => provideGoodsForm())
  editor.form.deliveryType = ['2']
  editor.refillPickup()
  editor.info.deliveryPhone = typed
  await settled()
  expect([editor.info.deliveryPhone, editor.info.deliveryAddress]).toEqual(held)
  close()
})

test('nothing waits for the brands of a category that is still the same', async () => {
  backend.answers.listByCategoryId1 = () => new Promise(() => {})
  const { result: editor, close } = onPage(() => provideGoodsForm())
  editor.info.brandId = 7
  editor.loadBrands(1)
  await editor.brandSettled()
  expect(editor.info.brandId).toBe(7)
  close()
})

test('a brand goes with its category, also when no brands load, and comes back with it', async () => {
  backend.answers = { listByCategoryId1: () => brands(7, 8), listByCategoryId3: () => brands(7) }
  const { result: editor, close } = onPage(() => provideGoodsForm())
  const choose = async (category: number) => (editor.loadBrands(category), editor.brandSettled())
  editor.info.brandId = 7
  await choose(1)
  expect(editor.info.brandId).toBe(7)
  await choose(2)
  expect(editor.info.brandId).toBe('')
  await choose(3)
  expect(editor.info.brandId).toBe(7)

  // Corrected at once, and the network is gone.
  editor.loadBrands(2)
  backend.answers = {}
  await choose(3)
  expect(editor.info.brandId).toBe(7)
  close()
})
