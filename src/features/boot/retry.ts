import { router } from '@/platform/page'
import { storage } from '@/platform/storage'
import { reopen } from '@/utils/navigation'
import { GUIDE, HOME } from './start'

/** Reopens the page that could not reach the backend. */
export function retry() {
  const { url, query } = storage.get('REDIRECT_TO') ?? {}
  storage.remove('REDIRECT_TO')
  if (url && url !== GUIDE) reopen(url, query)
  else router.relaunch(url ?? HOME)
}
