/*
 * Builds the record that pages share for the current member, the side with its tabs, and the
 * granted permissions. Login and member data live in `session`: getters read them there and
 * methods pass changes on. The cart and address list exist in memory alone, while chat data and
 * tabs are also written to `storage`. When `owner` reports that the member leaves, the listener at
 * the end empties the member's fields kept here.
 */
import { device } from '@/platform/device'
import { owner } from '@/platform/owner'
import { bus, type TabItem } from '@/platform/page'
import { askPermission, openAppSettings, type PermissionName } from '@/platform/permissions'
import { storage } from '@/platform/storage'
import { modal, notice } from '@/platform/ui'
import { updateStatCommonProperty } from '@/utils/stat'
import { defineStore } from './define'
import { mapping } from './permissions'
import { session } from './session'
import type { LoginRecord, MemberRecord, SellerRecord } from './stored'
import { sideTabs, type Side } from './tabBars'

export { session }
export type { LoginRecord, MemberRecord, SellerRecord, Side }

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

const noLogin: LoginRecord = { access_token: '', refresh_token: '' }
/**
 * Counts 0, '' and {} as empty, so `appSetToken()` doesn't let such defaults overwrite a member's
 * real values.
 */
const isEmpty = (value: unknown) => !value || (typeof value === 'object' && !Object.keys(value).length)

/** The app's store: the signed-in member, the side (buyer or seller) and the phone's permissions. */
export const useStore = defineStore(() => ({
  // This and the next two are getters without setters, so a change has to go through the session's
  // methods.
  get hasLogin() {
    return session.isSignedIn
  },
  get userInfo() {
    return session.login ?? noLogin
  },
  get userCenterData() {
    return session.member ?? {}
  },
  cartData: {} as object,
  addressList: [] as { addressId: number | string }[],
  chatBaseInfo: (storage.get('chatBaseInfo') ?? {}) as ChatBaseInfo,
  isMemberType: '' as Side | '',
  tabBarList: [] as TabItem[],
  WRITE_EXTERNAL_STORAGE: false,
  READ_EXTERNAL_STORAGE: false,
  CALL_PHONE: false,
  CAMERA: false,
  isIos: device.isIos,

  login(record: LoginRecord) {
    session.keepLogin(record)
    updateStatCommonProperty({ memberId: record.memberId })
  },

  logout() {
    // The cart, addresses and chat data are not emptied here but by the `owner` listener below.
    session.end()
  },

  setUserCenterData(record: Partial<MemberRecord>) {
    session.keepMember(record)
  },

  setUserType(side: Side) {
    // `Number()` accepts both 3 and '3'. Without a shop it gives NaN, so the full list of tabs
    // stays.
    const isUnionShop = side === 'storeMember' && Number(session.shop?.webStoreType) === 3
    const tabs = sideTabs[side] ?? []
    this.isMemberType = side
    // `filter()` returns a new array, so the shared list in `sideTabs` keeps its chat tab for
    // other shops.
    this.tabBarList = isUnionShop ? tabs.filter((tab) => !tab.pagePath.includes('/seller_im/list')) : tabs
    session.changeSide(side)
    storage.set('tabBarList', this.tabBarList)
  },

  /** Stores the login and side that a host app passes as JSON. The seller's tabs follow when one of them is shown. */
  appSetToken(text: string) {
    // Throws on invalid JSON, before anything has been changed.
    const given = JSON.parse(text)
    const member = given.memberInfoData
    // The record's own id wins. `||` also passes over 0 and '', so the result can be empty, and
    // then `login()` is skipped below.
    const memberId = member?.memberId || given.memberId
    const { access_token, refresh_token } = given
    // Comes first, because it removes another member's data and would otherwise take away what the
    // next lines store.
    session.begin({ access_token, refresh_token, memberId })
    session.keepShopTokens({ access_token, refresh_token })
    // Changes the session's side but not `isMemberType` or `tabBarList`, which follow with
    // `setUserType()`.
    session.changeSide(given.isShop ? 'storeMember' : 'member')
    // Follows the change of side, because login records are stored per side.
    if (memberId) this.login({ access_token, refresh_token, memberId })
    if (member) session.keepMember(member)
    bus.emit('store_token_set_over', { isSetStoreToken: 1 })

    // Every field gets a value, so that the spread below replaces all of the former identity. A
    // missing `storeName` becomes '' and doesn't leave the previous shop's name in the chat data.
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
    // With `memberName: '小王'` and `storeName: ''`, the name alone survives and goes over the
    // member's record.
    const known = Object.fromEntries(Object.entries(chat).filter(([, value]) => !isEmpty(value)))
    session.keepMember(member ? { ...member, ...known } : chat)
    this.saveChatBaseInfo(chat)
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

  /** Asks for a permission. Returns 1 if granted, 0 if refused this time, -1 if refused for good, or a system error. */
  async requestPermissions(name: PermissionName) {
    if (this.isIos) return 1
    const explanation = this.nativeObjView(name)
    // The flags start as false in a new store, so the first request shows the explanation even if
    // the phone granted the permission earlier.
    if (!this[name]) explanation.show()
    const result = await askPermission(name)
    // A system error is an object and counts as not granted. The name is built from `name`, so a
    // new permission needs a flag and a `SET_` method of matching names.
    this[`SET_${name}`](result === 1)
    if (result === 1 || result === 0) {
      explanation.close()
      return result
    }
    // Not awaited: the caller gets its result while the dialog is still open, and the explanation
    // stays until the dialog is answered.
    void modal({ title: '提示', content: '操作权限已被拒绝，请手动前往设置', confirmText: '立即设置' }).then(
      (confirmed) => {
        if (confirmed) this.gotoAppPermissionSetting()
        explanation.close()
      },
    )
    return result
  },

  /** Returns functions that show and hide the explanation above the page while the system asks for the permission. */
  nativeObjView(name: PermissionName) {
    // Does nothing until `show()` replaces it, so `close()` can also be called when no explanation
    // was shown.
    let close = () => {}
    return {
      show: () => void (close = notice(mapping[name])),
      // Looks up `close` at the time of the call. Passing the variable itself would keep the empty
      // function from above.
      close: () => close(),
    }
  },

  gotoAppPermissionSetting() {
    openAppSettings()
  },
}))

owner.onLeave(() => {
  // Lists plain fields only: `userCenterData` has no setter, and assigning it here would throw.
  Object.assign(useStore(), { cartData: {}, chatBaseInfo: {}, addressList: [] })
  updateStatCommonProperty({ memberId: 0 })
})
