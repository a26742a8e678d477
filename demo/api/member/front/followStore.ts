/*
 * Lists the shops a member follows, and changes which are followed and which are pinned to the
 * top. Follows live on the member as shop ids; each list row is built afresh from the shop, its
 * pin and its goods card.
 */
import type * as calls from '@/api/member/front/followStore'
import { storeOf } from '../../../areas/goods/find'
import { isSpecial, setFollow, setSpecial } from '../../../areas/shop/follows'
import { storeCard } from '../../../areas/shop/stores'
import { ids, paged, refuse, sameId, say, type Answers } from '../../../core'

// A member follows a shop only once, so the shop's id is also the `followId`.
export default {
  'GET v3/member/front/followStore/list': (call) => {
    const { world } = call
    const member = call.member()
    // A followed id whose shop can't be found yields no row. The sort is stable, so shops keep
    // their followed order within the pinned group and within the rest.
    const rows = member.followStoreIds
      .flatMap((id) => storeOf(world, id) ?? [])
      .map((store) => {
        const { storeId, storeName, storeLogo, followNumber, isOwnStore } = store
        // Turned into 1 or 0 so that the sort below can subtract it.
        const isTop = Number(isSpecial(world, member, storeId))
        const goodsList = storeCard(world, store).goodsListVOList
        return { followId: storeId, storeId, storeName, storeLogo, followNumber, isOwnStore, isTop, goodsList }
      })
      .sort((a, b) => b.isTop - a.isTop)
    // Paging comes after the sort, so pinned shops fill the first page. `topNumber` counts all the
    // rows: with 12 pinned shops and pages of 10, it is 12 on every page.
    const { list, pagination } = paged(call, rows)
    return { storeList: list, topNumber: rows.filter((row) => row.isTop).length, pagination }
  },
  'POST v3/member/front/followStore/edit': ({ world, data, member }) => {
    const own = member()
    // The flag arrives as text, and anything but 'true' unfollows.
    const follows = data.isCollect === 'true'
    for (const id of ids(data.storeIds)) setFollow(world, own, storeOf(world, id) ?? refuse(255, '网店不存在'), follows)
    return say(follows ? '关注成功' : '取消关注成功')
  },
  'POST v3/member/front/followStore/editSpecial': ({ world, data, member }) => {
    const own = member()
    // Searching the member's own follows both proves that the shop is followed and yields the
    // stored id rather than the one sent.
    const storeId = own.followStoreIds.find((id) => sameId(id, data.followId)) ?? refuse(255, '您还没有关注该网店')
    setSpecial(world, own, storeId, data.isTop === '1')
  },
} satisfies Answers<typeof calls>
