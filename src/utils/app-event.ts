import { hasHostApp, hostApp, type GoodsShare, type MobileType, type ShareConfig } from '@/platform/host'
import { saveImage } from '@/platform/media'
import { askPermission } from '@/platform/permissions'
import { share } from '@/platform/share'
import { storage } from '@/platform/storage'
import { modal, toast } from '@/platform/ui'
import { session } from '@/store/session'
import type { HostRecord } from '@/store/stored'
import type { Id } from './types'

type Answer = (value: unknown) => void
const nothing = () => {}

const source = (): { platform?: string; mobileType?: MobileType } => storage.get('PAGE_SOURCE') ?? {}
/** A link can name the host in any browser; only its bridge shows that it is there. */
const isInHostApp = () => source().platform === 'dravix' && hasHostApp(source().mobileType)

/** Outside the host the app goes on by itself; all it needs to know is whether a member is signed in. */
const orTokenState =
  <T extends unknown[]>(ask: (os: MobileType, ...args: [...T, Answer]) => void) =>
  (...args: [...T, Answer?]) => {
    const answer = (typeof args.at(-1) === 'function' ? args.pop() : nothing) as Answer
    if (isInHostApp()) ask(source().mobileType, ...(args as unknown as T), answer)
    else answer(!!session.token)
  }

const withRecord =
  <T extends unknown[]>(ask: (os: MobileType, ...args: T) => void) =>
  (record: HostRecord, ...args: T) =>
    ask(record.mobileType, ...args)

/** Asks for the album with its own dialog, then saves; answers whether it did. */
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

/** What the host app that shows this page wants back with every call; nothing when the app runs on its own. */
export const hostRecord = (): HostRecord | undefined => {
  const record = storage.get<HostRecord>('saveAppInfo')
  return record?.fromQelApp ? record : undefined
}

/** The host app that shows this one, as the links from there name it; the phone remembers it. */
export function rememberHost(query: Record<string, string | undefined>): { app?: string; platform?: string } {
  const named = Object.fromEntries(
    ['mobileType', 'platform', 'app'].flatMap((key) => (query[key] ? [[key, query[key]]] : [])),
  )
  const host = { ...storage.get('PAGE_SOURCE'), ...named }
  // An empty record would say that no sibling app shows this one.
  if (Object.keys(host).length) storage.set('PAGE_SOURCE', host)
  // Asked for now, its bridge is there or known to be missing at the first tap that needs it.
  isInHostApp()
  return host
}

/** What pages ask of the maker's host app. */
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
