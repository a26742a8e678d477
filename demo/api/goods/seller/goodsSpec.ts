/*
 * Manages a shop's library of specs and their values, which are added in two steps: first the
 * spec, then values under its id.
 */
import type * as calls from '@/api/goods/seller/goodsSpec'
import { addSpec, specNamed, valueIn } from '../../../areas/seller/goods/choices'
import { writingShop } from '../../../areas/seller/goods/states'
import { shopRow, shopRows } from '../../../areas/shop/own'
import { ids, paged, refuse, say, type Answers } from '../../../core'

export default {
  'GET v3/goods/seller/mobile/goodsSpec/list': (call) => paged(call, shopRows(call, call.world.specLibrary)),
  'POST v3/goods/seller/goodsSpec/add': (call) => {
    const { storeId } = writingShop(call)
    const name = call.data.specName?.trim() || refuse(255, '请输入规格名')
    const known = specNamed(call.world, storeId, name)
    // The refusal for a known name carries the existing specId, so the caller can go on with that
    // spec.
    return known ? refuse(255, '规格名称已存在', known.specId) : addSpec(call.world, storeId, name).specId
  },
  'POST v3/goods/seller/mobile/goodsSpec/batchAddSpecValue': (call) => {
    writingShop(call)
    const spec = shopRow(
      call,
      call.world.specLibrary,
      'specId',
      call.data.specId || refuse(255, '规格名未保存，请重试'),
    )
    // Repeated texts are dropped before valueIn runs. The answer has one entry for each distinct
    // text, in the order of first appearance.
    const texts = [...new Set(ids(call.data.specValues))]
    if (!texts.length) refuse(255, '请输入规格值')
    return say(
      '保存成功',
      texts.map((text) => valueIn(call.world, spec, text)),
    )
  },
} satisfies Answers<typeof calls>
