import { mobileStoreDetail } from '@/api/seller/seller/store'
import { router, type Address } from '@/platform/page'
import { Cancelled } from '@/platform/shell'
import { toast } from '@/platform/ui'
import { session, useStore, type SellerRecord } from '@/store'
import { dataOf, isRefusal, ofSameMember } from '@/utils/request'

/** Union shop (对口帮扶馆). It supports regions (对口帮扶地) and has unit members (单位会员). */
export const UNION_SHOP = 3
/** Shop that manages its own QR codes (二维码管理). */
export const CODE_SHOP = 100

const REFUSAL_MS = 2000

/** Returns the signed-in seller's shop as last loaded. */
export const storedShop = () => session.shop

/** Returns the stored shop, or loads it if there is none. */
export const knownShop = async () => storedShop() ?? loadShop()

/** Returns the shop's type, or 1 (ordinary shop) while the shop is unknown. */
export const shopType = (shop: Pick<SellerRecord, 'webStoreType'> | undefined = storedShop()) =>
  Number(shop?.webStoreType) || 1

export const isUnionShop = () => shopType() === UNION_SHOP

/** Changes to the buyer side. Tokens and shop stay stored, so that changing back needs no request. */
export function leaveSellerSide(to: Address = '/pages/index/index') {
  useStore().setUserType('member')
  router.relaunch(to)
}

/** Loads and stores the shop. If the backend refuses, shows why, leaves the seller side and throws `Cancelled`. */
export async function loadShop(): Promise<SellerRecord> {
  try {
    const shop = await dataOf(ofSameMember(mobileStoreDetail()))
    session.keepShop(shop)
    // The tabs depend on the shop's type.
    if (session.isSeller) useStore().setUserType('storeMember')
    return shop
  } catch (failure) {
    if (!isRefusal(failure)) throw failure
    toast(failure.message, { duration: REFUSAL_MS })
    await ofSameMember(new Promise((resolve) => setTimeout(resolve, REFUSAL_MS)))
    session.keepShop(undefined)
    session.keepShopState(undefined)
    if (session.isSeller) leaveSellerSide()
    throw new Cancelled()
  }
}
