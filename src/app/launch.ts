import { restorePages, router } from '@/platform/page'

export function launch() {
  if (!restorePages()) router.relaunch('/pages/iosPrivacy/iosPrivacy')
}
