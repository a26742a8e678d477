import { router } from '@/platform/page'
import type { Glimpse } from './events'

/** Opens the page of a goods, which begins with what the tapped card has shown. */
export function openDetail(query: Record<string, unknown>, { picture, name }: Glimpse) {
  // In a found name the keyword is marked.
  const glimpse = { picture, name: name?.replace(/<[^>]*>/g, '') }
  router.navigate({ path: '/standard/product/detail', query })?.channel.emit('glimpse', glimpse)
}
