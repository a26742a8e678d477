/*
 * Answers shoppers' requests about stores: searchable lists, the page of one store, its
 * categories, its share poster and which stores a member follows. The paged lists share cards,
 * which narrows the result of findStores by area and an optional test. Requests about a single
 * store find it through askedStore. Following is read from followStoreIds on the member, so the
 * store page also works for a guest, who follows nothing.
 */
import type * as calls from '@/api/seller/front/store'
import { liesIn, storeTile } from '../../../areas/region/places'
import { bindStateOf } from '../../../areas/shop/bindings'
import { shownCategories } from '../../../areas/shop/categories'
import type { Store } from '../../../areas/shop/records'
import { askedStore, findStores, storeCard } from '../../../areas/shop/stores'
import { appLink, drawPoster, qrCode } from '../../../codes'
import { ids, paged, refuse, sameId, whole, type Answers, type Call } from '../../../core'

/** Requests for the poster of this shop are refused on purpose. */
const NO_POSTER = 110

const homeOf = ({ storeId }: Store) => `/standard/store/shopHomePage?vid=${storeId}`

/**
 * Without area codes the area sets no limit, and a store lying in any one of the given areas is
 * enough. listStore filters for itself and differs here: with no codes, some() is false for every
 * store and the list is empty.
 */
function cards(call: Call, isMeant: (store: Store) => boolean = () => true) {
  const areas = ids(call.data.areaCode)
  const stores = findStores(call).filter(
    (store) => isMeant(store) && (!areas.length || areas.some((code) => liesIn(store, code))),
  )
  return paged(
    call,
    stores.map((store) => storeCard(call.world, store)),
  )
}

export default {
  'GET v3/seller/front/store/list': (call) => cards(call),
  'GET v3/seller/front/store/listForVillageMarket': (call) => cards(call),
  'GET v3/seller/front/store/listStore': (call) =>
    whole(
      call,
      findStores(call)
        .filter((store) => ids(call.data.areaCode).some((code) => liesIn(store, code)))
        .map((store) => storeTile(call, store)),
    ),
  'GET v3/seller/front/store/decoList': (call) =>
    cards(call, ({ storeId }) => ids(call.data.ids).some((id) => sameId(id, storeId))),
  'GET v3/seller/front/store/detail': async (call) => {
    const store = askedStore(call)
    const member = call.guest()
    const { storeId, storeName, personal, descriptionScore, serviceScore, deliverScore, areaInfo, address } = store
    // The card's goods are left out of the store page.
    const { goodsListVOList: _, ...card } = storeCard(call.world, store)
    const shareLink = appLink(call, homeOf(store))
    const licence = new URLSearchParams({ text: '营业执照', small: storeName })
    // A personal store has no company name or licence picture and carries a statement instead; any
    // other store gets the first two and an empty statement. The backdrop is the banner link cut
    // off at its first question mark.
    return {
      ...card,
      ...{ descriptionScore, serviceScore, deliverScore, areaInfo, address, shareLink },
      storeBackdropUrl: store.storeBanner.split('?')[0],
      isFollow: String(!!member?.followStoreIds.includes(storeId)),
      videoBindState: bindStateOf(call.world, member?.memberId, storeId),
      enterType: personal ? 0 : 1,
      companyName: personal ? '' : storeName,
      mainBusiness: store.mainBusiness.replaceAll('、', ','),
      createTime: store.createTime,
      contactPhone: store.servicePhone,
      storeQRCode: (await qrCode(shareLink)).toString('base64'),
      businessLicenseImagePath: personal ? '' : `/img/poster/memo-cream.svg?${licence}`,
      businessStatementValue: personal
        ? '本人销售自产农副产品、家庭手工业产品，依法不需要办理市场主体登记。本人承诺所公示的信息真实有效。'
        : '',
      storeBindAptitudeInfoList: store.aptitudes ?? [],
    }
  },
  'GET v3/seller/front/store/storeCategory': (call) =>
    whole(call, shownCategories(call.world, askedStore(call).storeId)),
  'GET v3/seller/front/store/sharePosters': (call) => {
    // The poster gets the bare page path from homeOf, whereas the store page passes that path
    // through appLink first.
    const store = askedStore(call)
    if (store.storeId === NO_POSTER) refuse(255, '该网店暂未开通海报分享')
    return drawPoster(call, { picture: store.storeLogo, title: store.storeName, link: homeOf(store) })
  },
  'POST v3/seller/front/store/getMemberFollowList': ({ data, member }) => {
    // Needs a member, unlike the store page. The answer keeps the order of the requested ids,
    // which are turned into numbers because includes compares strictly.
    const { followStoreIds } = member()
    return ids(data.storeIds).map((storeId) => ({
      storeId: Number(storeId),
      isFollow: followStoreIds.includes(Number(storeId)) ? 1 : 0,
    }))
  },
} satisfies Answers<typeof calls>
