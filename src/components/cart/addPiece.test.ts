import { expect, test, vi } from 'vitest'
import { router } from '@/platform/page'
import { putIntoCart } from './addPiece'

test('if the member opens the cart before the backend has added the goods, the cart reloads', async () => {
  let respond!: (response: Response) => void
  vi.stubGlobal('fetch', () => new Promise<Response>((resolve) => (respond = resolve)))
  router.relaunch('/pages/category/category')
  const added = putIntoCart({ productId: 1, number: 1 })
  const invalidate = vi.spyOn(router.switchTab('/pages/cart/cart')!, 'invalidate')
  await vi.waitFor(() => respond(Response.json({ state: 200, data: null })))
  await added
  expect(invalidate).toHaveBeenCalledOnce()
})
