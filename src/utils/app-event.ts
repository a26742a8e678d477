import { hasHostApp, hostApp, type GoodsShare, type MobileType, type ShareConfig } from '@/platform/host'
import { saveImage } from '@/platform/media'
import { askPermission } from '@/platform/permissions'
import { share } from '@/platform/share'
import { storage } from '@/platform/storage'
import { modal, toast } from '@/platform/ui'
import { session } from '@/store/session'
import type { HostRecord } from '@/store/stored'
import type { Id } from './types'

type Callback = (value: unknown) => void
const nothing = () => {}

const source = (): { platform?: string; mobileType?: MobileType } => storage.get('PAGE_SOURCE') ?? {}
/** Whether this app runs inside the maker's host app. Any link can claim that, so the host's bridge must exist. */
const isInHostApp = () => source().platform === 'dravix' && hasHostApp(source().mobileType)

/** Wraps a call to the host app. Without a host app, the callback gets whether a member is signed in. */
const orTokenState =
  <T extends unknown[]>(ask: (os: MobileType, ...args: [...T, Callback]) => void) =>
  (...args: [...T, Callback?]) => {
    const answer = (typeof args.at(-1) === 'function' ? args.pop() : nothing) as Callback
    if (isInHostApp()) ask(source().mobileType, ...(args as unknown as T), answer)
    else answer(!!session.token)
  }

const withRecord =
  <T extends unknown[]>(ask: (os: MobileType, ...args: T) => void) =>
  (record: HostRecord, ...args: T) =>
    ask(record.mobileType, ...args)

/** Saves a picture to the phone's album. Returns false if the user does not allow it. */
export async function savePoster(address: string) {
  const mayWrite = async () => (await askPermission('WRITE_EXTERNAL_STORAGE')) === 1
  if (!(await mayWrite())) {
    if (!(await modal({ title: '提示', content: '您好,需要开启相册权限', showCancel: false }))) return false
    if (!(await mayWrite())) {
      toast('抱歉，没有授权无法下载海报')
      return false
    }
  }
  await saveImage(address, `qel-image-${Date.now()}.png`)
  toast('已保存到本地', { icon: 'success', duration: 2000 })
  return true
}

function shareHere({ type, webUrl, shareTitle, shareText, imageUrl, shareImg64 = '' }: ShareConfig) {
  const chat = { provider: 'weixin', scene: 'WXSceneSession' } as const
  const outcome =
    (type === 0 && share({ ...chat, type: 0, href: webUrl, title: shareTitle, summary: shareText, imageUrl })) ||
    (type === 1 && share({ ...chat, type: 2, imageUrl })) ||
    (type === 2 && savePoster(shareImg64))
  if (outcome) outcome.catch(nothing)
}

/** Returns the first argument of `closeWebViewQel` and the functions below it. Undefined if no host app stored it. */
export const hostRecord = (): HostRecord | undefined => {
  const record = storage.get<HostRecord>('saveAppInfo')
  return record?.fromQelApp ? record : undefined
}

/** Stores which host app shows this app, if the link names it. Returns what is known about the host app. */
export function rememberHost(query: Record<string, string | undefined>): { app?: string; platform?: string } {
  const named = Object.fromEntries(
    ['mobileType', 'platform', 'app'].flatMap((key) => (query[key] ? [[key, query[key]]] : [])),
  )
  const host = { ...storage.get('PAGE_SOURCE'), ...named }
  // A stored record without `jBrenlow` means "not inside the campus app", so an empty one is not stored.
  if (Object.keys(host).length) storage.set('PAGE_SOURCE', host)
  // Starts waiting for the bridge, so that the first tap already knows whether it exists.
  isInHostApp()
  return host
}

/** Functions of the maker's host app. A `HostRecord` as first argument only says whether it is Android or iOS. */
export default {
  isInHostApp,
  closeWebView: () => void (isInHostApp() && hostApp.closeWebView(source().mobileType)),
  getSecretKey: () => void (isInHostApp() && hostApp.getSecretKey(source().mobileType)),
  shareGoods: (goods: GoodsShare) => void (isInHostApp() && hostApp.shareGoods(source().mobileType, goods)),
  shareVote: (config: ShareConfig) =>
    isInHostApp() ? hostApp.shareVote(source().mobileType, config) : shareHere(config),
  isLogin: orTokenState(hostApp.isLogin),
  loginOut: orTokenState(hostApp.loginOut),
  goLcgPay: orTokenState<[string]>(hostApp.goLcgPay),
  JumpToNative: orTokenState<[number]>(hostApp.JumpToNative),
  JumpToSchool: orTokenState<[Id]>(hostApp.JumpToSchool),
  callPhone: orTokenState<[string]>(hostApp.callPhone),

  closeWebViewQel: withRecord(hostApp.closeWebView),
  reloadPage: withRecord(hostApp.reloadPage),
  goAppLogin: withRecord(hostApp.goAppLogin),
  goGoodsDetail: withRecord(hostApp.goGoodsDetail),
  addCart: withRecord(hostApp.addCart),
  goActivityGoods: withRecord(hostApp.goActivityGoods),
  goOrderDetail: withRecord(hostApp.goOrderDetail),
  goConfirmOrder: withRecord(hostApp.goConfirmOrder),
  goMessageNotice: withRecord(hostApp.goMessageNotice),
  goMessageReceiveSet: withRecord(hostApp.goMessageReceiveSet),
  goChangeTab: withRecord(hostApp.goChangeTab),
  goShopHome: withRecord(hostApp.goShopHome),
  goChatDetail: withRecord(hostApp.goChatDetail),
  goSellerOrderDetail: withRecord(hostApp.goSellerOrderDetail),
  goShare: withRecord(hostApp.goShare),
  voteToShare: withRecord(hostApp.shareVote),
}
