import { whenContainerReady } from '@/platform/host'
import { router, usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import { loginPage } from '@/utils/login'

/** The page that a guest signs in on; another login page may take its place. */
export function useLoginPage() {
  const page = usePage()
  whenContainerReady(() => page.isTop && page.path !== loginPage() && router.redirect(loginPage()))
  // Whoever leaves without signing in must not land there after a later login that was asked for elsewhere.
  const forgetReturn = () => void (router.current.settings.login || storage.remove('fromurl'))
  page.on('unload', () => queueMicrotask(forgetReturn))
  return page
}
