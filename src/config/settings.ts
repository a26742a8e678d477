// Settings of the deployment, see docs/deployment.md.
const env = import.meta.env
const own = typeof location === 'undefined' ? 'http://localhost/' : `${location.origin}${env.BASE_URL}`
const list = (text = ''): string[] => text.split(',').filter(Boolean)

const built = {
  /** Backend of the buyer's side and of the jobs zone, and base address of shared pages. Ends with "/". */
  apiUrl: env.VITE_API_URL || own,
  storeApiUrl: env.VITE_STORE_API_URL || env.VITE_API_URL || own,
  /** Upload server for the matchmakers' certificates. Falls back to `apiUrl`. */
  lyApiUrl: env.VITE_LY_API_URL || '',
  imgUrl: env.VITE_IMG_URL || `${own}img/`,
  curLang: env.VITE_LANGUAGE || 'zh',
  chatUrl: env.VITE_CHAT_URL || new URL('/chat', own).href,
  socketUrl: env.VITE_SOCKET_URL || own,
  lcgUrl: env.VITE_LCG_URL || '',
  myBaseUrl: env.VITE_MEMBER_URL || '',
  uploadMaxSize: Number(env.VITE_UPLOAD_MAX_SIZE) || 20,
  statShowDebug: env.VITE_STAT_DEBUG === 'true',
  alipayAppId: env.VITE_ALIPAY_APP_ID || '',
  wxSmallType: Number(env.VITE_MINI_TYPE) || 0,
  wxSmallSourceId: env.VITE_MINI_SOURCE_ID || '',
  workcoreKeepPrefix: env.VITE_WORKCORE_KEEP_PREFIX !== 'false',
  /** Preselected province, city and district of the jobs zone. */
  jobsHomeRegion: list(env.VITE_JOBS_HOME_REGION || '浙江省,丽水市,松阳县'),
  /** Default town (乡镇) of a worker. */
  jobsDefaultTown: env.VITE_JOBS_DEFAULT_TOWN || '古市镇',
  /** Operator in the jobs agreement: company, address, phone, WeChat, publication and effective date ("2024-5-1"). */
  jobsOperator: list(env.VITE_JOBS_OPERATOR),
  tokenClientCredential: env.VITE_TOKEN_CREDENTIAL || '',
  brenlowMiniAppId: env.VITE_BRENLOW_APP_ID || '',
  /** WeChat id of the platform's own mini program. */
  miniAppId: env.VITE_MINI_APP_ID || '',
  /** WeChat id of the market fair's mini program. Its visitors see a countdown until the fair opens. */
  fairMiniAppId: env.VITE_FAIR_MINI_APP_ID || '',
  /** Further hosts of this app, such as "m.example.com". Links to them open as pages of the app. */
  webHosts: list(env.VITE_WEB_HOSTS),
  /** Hosts of the campus app. `campusHomeHosts`: for its home page, production first. `campusHosts`: all others. */
  campusHomeHosts: list(env.VITE_CAMPUS_HOME_HOSTS),
  campusHosts: list(env.VITE_CAMPUS_HOSTS),
  fishTradeHost: env.VITE_FISH_TRADE_HOST || '',
  /** Preview picture for shared regional activities that have no picture. */
  sharePicture: env.VITE_SHARE_PICTURE || '',
  /** Key that signs the reports about watched vote videos. The backend has the same key. */
  voteSignKey: env.VITE_VOTE_SIGN_KEY || '',
  /** Address of the maker's site with house listings. */
  houseUrl: env.VITE_HOUSE_URL || '',
  /** The platform's production site. Ends with "/". */
  productionUrl: env.VITE_PRODUCTION_URL || '',
  complaintHotline: env.VITE_COMPLAINT_HOTLINE || '',
  /** Servers that issue the object store's credentials, by environment. Each falls back to `apiUrl`. */
  ossTokenUrls: { dev: env.VITE_OSS_DEV_URL, uat: env.VITE_OSS_UAT_URL, prod: env.VITE_OSS_PROD_URL } as Record<
    string,
    string | undefined
  >,
  /** If `apiUrl` contains this string, such as "uat", video uploads use `ossTokenUrls.uat`. */
  uatHostLabel: env.VITE_UAT_HOST_LABEL || '',
  ossRegion: env.VITE_OSS_REGION || '',
  /** Public domain of the object store. Without it, large videos are uploaded to the app's own origin. */
  ossDomain: env.VITE_OSS_DOMAIN || '',
  /** WeChat's script for pages inside a mini program: its address and integrity digest. */
  wechatBridge: list(env.VITE_WECHAT_BRIDGE),
  /** Public key (SPKI, Base64) that verifies update packages. Without it no package is installed. */
  updateKey: env.VITE_UPDATE_KEY || '',

  // Not used yet: short videos, a debug console, maps, and WeChat login on the web.
  svideo_url: env.VITE_SVIDEO_URL || own,
  openVConsole: env.VITE_CONSOLE === 'true',
  h5GdKey: env.VITE_MAP_KEY || '',
  WxXcxGdKey: env.VITE_MINI_MAP_KEY || '',
  h5AppId: env.VITE_WECHAT_APP_ID || '',
}

export type AppSettings = typeof built

/** Settings from a native shell or the demo (`window.appShell.settings`), which override the built ones. */
const handed = (globalThis as { appShell?: { settings?: Partial<AppSettings> } }).appShell?.settings

export const appSettings: AppSettings = { ...built, ...handed }
