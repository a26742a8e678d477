// The deployment's own values, read from the environment when the app is built.
const env = import.meta.env
const own = typeof location === 'undefined' ? 'http://localhost/' : `${location.origin}${env.BASE_URL}`
const list = (text = ''): string[] => text.split(',').filter(Boolean)

const built = {
  /** Backend of the buyer side and of the jobs zone, and base of the app's own shared pages. Ends with "/". */
  apiUrl: env.VITE_API_URL || own,
  storeApiUrl: env.VITE_STORE_API_URL || env.VITE_API_URL || own,
  /** Takes the matchmakers' papers; `apiUrl` does when it is empty. */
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
  /** Province, city and district that the jobs zone's pickers begin with. */
  jobsHomeRegion: list(env.VITE_JOBS_HOME_REGION || '浙江省,丽水市,松阳县'),
  /** Of a worker who names none. */
  jobsDefaultTown: env.VITE_JOBS_DEFAULT_TOWN || '古市镇',
  /** For the jobs agreement: company, address, phone, WeChat account, day of publication, day of effect. */
  jobsOperator: list(env.VITE_JOBS_OPERATOR),
  tokenClientCredential: env.VITE_TOKEN_CREDENTIAL || '',
  brenlowMiniAppId: env.VITE_BRENLOW_APP_ID || '',
  /** The platform's own mini program. */
  miniAppId: env.VITE_MINI_APP_ID || '',
  /** The market fair's mini program, whose visitors see the countdown to its opening. */
  fairMiniAppId: env.VITE_FAIR_MINI_APP_ID || '',
  /** Sites whose addresses are pages of this app. */
  webHosts: list(env.VITE_WEB_HOSTS),
  /** The campus sibling app's sites: those it shows as its home, the live one first, and all others. */
  campusHomeHosts: list(env.VITE_CAMPUS_HOME_HOSTS),
  campusHosts: list(env.VITE_CAMPUS_HOSTS),
  fishTradeHost: env.VITE_FISH_TRADE_HOST || '',
  /** Goes with a shared regional activity that has no picture of its own. */
  sharePicture: env.VITE_SHARE_PICTURE || '',
  /** Signs the reports of watching a vote entry's video; the backend holds the same. */
  voteSignKey: env.VITE_VOTE_SIGN_KEY || '',
  /** The maker's house-listing site. */
  houseUrl: env.VITE_HOUSE_URL || '',
  /** The platform's production site. Ends with "/". */
  productionUrl: env.VITE_PRODUCTION_URL || '',
  complaintHotline: env.VITE_COMPLAINT_HOTLINE || '',
  /** Backends that give the object store's credentials, by environment; `apiUrl` where none is named. */
  ossTokenUrls: { dev: env.VITE_OSS_DEV_URL, uat: env.VITE_OSS_UAT_URL, prod: env.VITE_OSS_PROD_URL } as Record<
    string,
    string | undefined
  >,
  /** What stands in the `apiUrl` of the acceptance deployment. */
  uatHostLabel: env.VITE_UAT_HOST_LABEL || '',
  ossRegion: env.VITE_OSS_REGION || '',
  /** The object store's public domain; without one, large videos go to the app's own origin. */
  ossDomain: env.VITE_OSS_DOMAIN || '',
  /** WeChat's script for pages inside a mini program: its address and integrity digest. */
  wechatBridge: list(env.VITE_WECHAT_BRIDGE),
  /** Public key (SPKI, Base64) of the maker's signature on update packages; none installs without it. */
  updateKey: env.VITE_UPDATE_KEY || '',

  // Nothing reads these yet: short videos, a debug console, maps, and signing in by WeChat on the web.
  svideo_url: env.VITE_SVIDEO_URL || own,
  openVConsole: env.VITE_CONSOLE === 'true',
  h5GdKey: env.VITE_MAP_KEY || '',
  WxXcxGdKey: env.VITE_MINI_MAP_KEY || '',
  h5AppId: env.VITE_WECHAT_APP_ID || '',
}

export type AppSettings = typeof built

/** A native shell or the demonstration may hand in its own, as `window.appShell.settings`. */
const handed = (globalThis as { appShell?: { settings?: Partial<AppSettings> } }).appShell?.settings

export const appSettings: AppSettings = { ...built, ...handed }
