import { device } from '@/platform/device'
import { bus, setHome, setMember, type TabItem } from '@/platform/page'
import { askPermission, openAppSettings } from '@/platform/permissions'
import { clearMemberStorage, memberStorage, storage } from '@/platform/storage'
import { modal, notice } from '@/platform/ui'
import { updateStatCommonProperty } from '@/utils/stat'
import { defineStore } from './define'
import { mapping, type Permission } from './permissions'
import type { LoginRecord, MemberRecord, SellerRecord } from './stored'
import { sideTabs, type Side } from './tabBars'

export type { LoginRecord, MemberRecord, Permission, SellerRecord, Side }

export interface ChatBaseInfo {
  storeId?: number | string
  storeName?: string
  storeLogo?: string
  memberId?: number | string
  memberName?: string
  memberNickName?: string
  memberAvatar?: string
  source?: string
  showData?: Record<string, unknown>
}

const noLogin = (): LoginRecord => ({ access_token: '', refresh_token: '' })
const isEmpty = (value: unknown) => !value || (typeof value === 'object' && !Object.keys(value).length)

const MEMBER_KEYS = [
  'userInfo',
  'userInfoList',
  'USER_INFO',
  'userCenterData',
  'userCenterDataList',
  'chatBaseInfo',
  'MEMBER_BALANCE',
  'USER_ACCESS_TOKEN',
  'USER_REFRESH_TOKEN',
  'STORE_ACCESS_TOKEN',
  'STORE_REFRESH_TOKEN',
  'STORE_STATUS',
  'STORE_VENDORID',
  'SELLER_INFO',
  'SELLER_SUPPORT_DATA',
  'LCG',
  'LCGUSERSTRS',
  'storeInfo',
  'addressId',
  'cartListData',
  'cacheRegisterFrm1',
  'cacheRegisterFrm2',
  'saveRegisterSellerInfo',
]
MEMBER_KEYS.forEach(memberStorage)

/** The signed-in member, the side the app is on, and what this run may use of the phone. */
export const useStore = defineStore(() => ({
  hasLogin: !!storage.get('USER_ACCESS_TOKEN'),
  userInfo: noLogin(),
  userCenterData: storage.get('USER_INFO') ?? {},
  cartData: {} as object,
  addressList: [] as { addressId: number | string }[],
  chatBaseInfo: (storage.get('chatBaseInfo') ?? {}) as ChatBaseInfo,
  isMemberType: '' as Side | '',
  tabBarList: [] as TabItem[],
  userInfoList: {} as Record<string, LoginRecord>,
  userCenterDataList: {} as Record<string, Partial<MemberRecord>>,
  WRITE_EXTERNAL_STORAGE: false,
  READ_EXTERNAL_STORAGE: false,
  CALL_PHONE: false,
  CAMERA: false,
  isIos: device.isIos,

  login(record: LoginRecord) {
    this.hasLogin = true
    this.userInfo = record
    updateStatCommonProperty({ memberId: record.memberId })
    storage.set('userInfo', record)
    this.userInfoList[this.isMemberType] = record
    storage.set('userInfoList', this.userInfoList)
    if (record.memberId) setMember(record.memberId)
  },

  /** For hosts that hand over a token without a login record. */
  setLoginStatus() {
    this.hasLogin = true
  },

  /** Leaves nothing of the member for the next one on this phone; the side stays. */
  logout() {
    this.hasLogin = false
    this.userInfo = noLogin()
    this.userCenterData = {}
    this.cartData = {}
    this.chatBaseInfo = {}
    this.addressList = []
    this.userInfoList = {}
    this.userCenterDataList = {}
    clearMemberStorage()
    setMember(undefined)
    updateStatCommonProperty({ memberId: 0 })
  },

  setUserCenterData(record: Partial<MemberRecord>) {
    this.userCenterData = record
    storage.set('USER_INFO', record)
    storage.set('userCenterData', record)
    this.userCenterDataList[this.isMemberType] = record
    storage.set('userCenterDataList', this.userCenterDataList)
  },

  setUserType(side: Side) {
    const isUnionShop = side === 'storeMember' && Number(storage.get('SELLER_INFO')?.webStoreType) === 3
    const tabs = sideTabs[side] ?? []
    this.isMemberType = side
    setHome(tabs[0]?.pagePath)
    this.tabBarList = isUnionShop ? tabs.filter((tab) => !tab.pagePath.includes('/seller_im/list')) : tabs
    storage.set('isMemberType', side)
    storage.set('tabBarList', this.tabBarList)
  },

  /** A host app hands over its login as JSON. Calls go to the new side at once; the screen follows the host. */
  appSetToken(text: string) {
    const given = JSON.parse(text)
    storage.set('USER_ACCESS_TOKEN', given.access_token)
    storage.set('STORE_ACCESS_TOKEN', given.access_token)
    storage.set('USER_REFRESH_TOKEN', given.refresh_token)
    storage.set('STORE_REFRESH_TOKEN', given.refresh_token)
    storage.set('isMemberType', given.isShop ? 'storeMember' : 'member')
    const member = given.memberInfoData
    if (member) this.setUserCenterData(member)
    bus.emit('store_token_set_over', { isSetStoreToken: 1 })

    const identity: ChatBaseInfo = {
      storeId: given.storeId || 0,
      storeName: given.storeName || '',
      storeLogo: given.storeLogo || '',
      memberId: given.memberId || '',
      memberName: given.memberName || '',
      memberNickName: given.memberNickName || '',
      memberAvatar: given.memberAvatar || '',
      source: given.source || '',
      showData: given.showData || {},
    }
    const chat = { ...this.chatBaseInfo, ...identity }
    const known = Object.fromEntries(Object.entries(chat).filter(([, value]) => !isEmpty(value)))
    storage.set('USER_INFO', member ? { ...member, ...known } : chat)
    this.saveChatBaseInfo(chat)
    const memberId = member?.memberId || given.memberId
    if (memberId) setMember(memberId)
  },

  saveChatBaseInfo(record: ChatBaseInfo) {
    this.chatBaseInfo = record
    storage.set('chatBaseInfo', record)
  },

  operateCartData(record: object) {
    this.cartData = record
  },

  operateAddressData(list: { addressId: number | string }[]) {
    this.addressList = list
  },

  SET_WRITE_EXTERNAL_STORAGE(granted: boolean) {
    this.WRITE_EXTERNAL_STORAGE = granted
  },

  SET_READ_EXTERNAL_STORAGE(granted: boolean) {
    this.READ_EXTERNAL_STORAGE = granted
  },

  SET_CALL_PHONE(granted: boolean) {
    this.CALL_PHONE = granted
  },

  SET_CAMERA(granted: boolean) {
    this.CAMERA = granted
  },

  /** Go on only when this answers exactly 1; 0 is "not now", -1 "never", a record a system error. */
  async requestPermissions(name: Permission) {
    if (this.isIos) return 1
    const explanation = this.nativeObjView(name)
    if (!this[name]) explanation.show()
    const result = await askPermission(name)
    this[`SET_${name}`](result === 1)
    if (result === 1 || result === 0) {
      explanation.close()
      return result
    }
    void modal({ title: '提示', content: '操作权限已被拒绝，请手动前往设置', confirmText: '立即设置' }).then(
      (confirmed) => {
        if (confirmed) this.gotoAppPermissionSetting()
        explanation.close()
      },
    )
    return result
  },

  /** The explanation that stands above the page while the system asks. */
  nativeObjView(name: Permission) {
    let close = () => {}
    return {
      show: () => void (close = notice(mapping[name])),
      close: () => close(),
    }
  },

  gotoAppPermissionSetting() {
    openAppSettings()
  },
}))
