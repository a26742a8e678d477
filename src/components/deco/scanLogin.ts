import { scanCode } from '@/platform/media'
import { router } from '@/platform/page'
import { toast } from '@/platform/ui'
import { useStore } from '@/store'

const LOGIN_CODE = /^([a-z\d]-?)+$/i

let scanned: string | undefined

/** Whether the camera read this code last. Codes from links are refused: they could sign in a stranger's computer. */
export const isScanned = (u?: string) => !!u && u === scanned

/** Scans the code on a computer's login page and opens the page where the member confirms the login. */
export async function scanLogin() {
  const store = useStore()
  for (const permission of ['CAMERA', 'WRITE_EXTERNAL_STORAGE'] as const)
    if ((await store.requestPermissions(permission)) !== 1) return
  const u = await scanCode()
  if (LOGIN_CODE.test(u)) {
    scanned = u
    router.navigate({ path: '/user_middle/public/codeLogin', query: { u } })
  } else toast('未检测到二维码，请重新扫描')
}
