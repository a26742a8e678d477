import { expect, test, vi } from 'vitest'
import { router } from '@/platform/page'
import { putIntoCart } from './addPiece'

test('a cart that was opened before the goods were added to it is reloaded', async () => {
  let respond!: (response: Response) => void
  vi.stubGlobal('fetch', () => new Promise<Response>((resolve) => (respond = resolve)))
  router.relaunch('/pages/category/category')
  const added = putIntoCart({ productId: 1, number: 1 })
  const invalidate = vi.spyOn(router.switchTab('/pages/cart/cart')!, 'invalidate')
  await vi.waitFor(() => respond(Response.json({ state: 200, data: null })))
  await added
  expect(invalidate).toHaveBeenCalledOnce()
})
