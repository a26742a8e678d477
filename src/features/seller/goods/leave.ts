import { router, usePage } from '@/platform/page'

/** Opens the list anew once a message could be read; a submit that waits for it stays busy until then. */
export function useListAfter(ms: number) {
  const page = usePage()
  return () =>
    new Promise<void>((opened) =>
      page.later(ms, () => {
        router.navigate('/seller_goods/goodsList')
        opened()
      }),
    )
}
