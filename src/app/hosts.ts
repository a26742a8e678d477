import { mobileStoreDetail } from '@/api/seller/seller/store'
import { whenContainerReady } from '@/platform/host'
import { router } from '@/platform/page'
import { storage } from '@/platform/storage'
import { useStore, type Side } from '@/store'
import appEvent from '@/utils/app-event'
import { bankAnswers } from '@/utils/bank'
import { setHuoYueDu } from './foreground'

const HOST_SETTLES_MS = 200
const CONTAINER_SETTLES_MS = 1000

/** The host app has handed over a seller's login and now wants the seller side. */
async function loadSellerSide() {
  const answer = await mobileStoreDetail()
  if (answer?.code !== 200) return
  storage.set('isMemberType', 'storeMember')
  storage.set('SELLER_INFO', answer.data)
  appEvent.reloadPage(storage.get('saveAppInfo') ?? {})
}

/** What host apps and the bank's app call: global functions of these names. */
export function exposeToHosts() {
  const store = useStore()
  Object.assign(window, bankAnswers, {
    appToSetToken: (text: string) => store.appSetToken(text),
    appToSetSellerInfo: () =>
      void setTimeout(() => loadSellerSide().catch((error) => console.log('error:', error)), HOST_SETTLES_MS),
    setHuoYueDu,
  })
}

/** The partner's container keeps the login for all pages it shows. */
export function readContainerLogin() {
  const store = useStore()
  whenContainerReady((bridge) => {
    const read = (key: string, success: (value: string | undefined) => void, fail?: () => void) =>
      bridge.getLocalGlobalData({ key, success: ({ data }) => success(data), fail })
    setTimeout(() => {
      read(
        'USER_ACCESS_TOKEN',
        (token) => {
          storage.set('USER_ACCESS_TOKEN', token)
          store.setLoginStatus()
        },
        () => void router.relaunch('/user_middle/public/quickLogin'),
      )
      read('USER_REFRESH_TOKEN', (token) => storage.set('USER_REFRESH_TOKEN', token))
      read('isMemberType', (side) => store.setUserType((side || 'member') as Side))
    }, CONTAINER_SETTLES_MS)
  })
}
