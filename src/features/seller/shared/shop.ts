import { mobileStoreDetail } from '@/api/seller/seller/store'
import { router, type Address } from '@/platform/page'
import { Cancelled } from '@/platform/shell'
import { toast } from '@/platform/ui'
import { session, useStore, type SellerRecord } from '@/store'
import { dataOf, isRefusal, ofSameMember } from '@/utils/request'

/** Paired assistance, with unit members. */
export const UNION_SHOP = 3
/** Manages QR codes of its own. */
export const CODE_SHOP = 100

const REFUSAL_MS = 2000

/** The signed-in seller's shop, as it was last read. */
export const storedShop = () => session.shop

/** The shop, which is read only while it is unknown. */
export const knownShop = async () => storedShop() ?? loadShop()

/** 1 while the shop is unknown. */
export const shopType = (shop: Pick<SellerRecord, 'webStoreType'> | undefined = storedShop()) =>
  Number(shop?.webStoreType) || 1

export const isUnionShop = () => shopType() === UNION_SHOP

/** Tokens and shop stay, so the way back needs no request. */
export function leaveSellerSide(to: Address = '/pages/index/index') {
  useStore().setUserType('member')
  router.relaunch(to)
}

/** Reads the shop anew and stores it. A refused shop ends the seller side; that is told here and throws `Cancelled`. */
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
