import { whenContainerReady } from '@/platform/host'
import { router, usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import { loginPage } from '@/utils/login'

/** Prepares a login page. Inside the partner app, the page for that app's quick login replaces it. */
export function useLoginPage() {
  const page = usePage()
  whenContainerReady(() => page.isTop && page.path !== loginPage() && router.redirect(loginPage()))
  // If the user leaves without a login, a later login must not return to the page that asked for this one.
  const forgetReturn = () => void (router.current.settings.login || storage.remove('fromurl'))
  page.on('unload', () => queueMicrotask(forgetReturn))
  return page
}
