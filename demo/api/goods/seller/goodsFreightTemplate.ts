/*
 * Keeps a shop's freight templates. Reads and changes of one template go through own, which looks
 * among the shop's rows. Input for adding and updating passes through readTemplate, and the
 * province lists are built from city codes on the way out.
 */
import type * as calls from '@/api/goods/seller/goodsFreightTemplate'
import { byProvince, readTemplate, templateRow } from '../../../areas/seller/logistics/freight'
import { shopRow, shopRows } from '../../../areas/shop/own'
import { paged, refuse, type Answers, type Call } from '../../../core'

const own = (call: Call) => shopRow(call, call.world.freightTemplates, 'freightTemplateId', call.data.freightTemplateId)

export default {
  'GET v3/goods/seller/mobile/goodsFreightTemplate/list': (call) =>
    paged(call, shopRows(call, call.world.freightTemplates).map(templateRow)),
  'GET v3/goods/seller/mobile/goodsFreightTemplate/getFreightTemplate': (call) => templateRow(own(call)),
  'POST v3/goods/seller/mobile/goodsFreightTemplate/detail': (call) => {
    const template = own(call)
    // Each price row swaps its cityCodes for the same places grouped by province; the other fields
    // pass through unchanged.
    return {
      ...templateRow(template),
      freightExtendList: template.rows.map(({ cityCodes, ...prices }) => ({
        ...prices,
        provinceInfoList: byProvince(cityCodes),
      })),
      forbidProvinceInfoList: byProvince(template.forbidCityCodes),
    }
  },
  'POST /v3/goods/seller/mobile/goodsFreightTemplate/add': ({ world, data, seller }) => {
    // New templates go to the front of the list. The id comes after the spread, so nothing from
    // readTemplate can replace it.
    world.freightTemplates.unshift({
      storeId: seller().storeId,
      ...readTemplate(data),
      freightTemplateId: world.newId(),
    })
  },
  'POST /v3/goods/seller/mobile/goodsFreightTemplate/update': (call) =>
    void Object.assign(own(call), readTemplate(call.data)),
  'POST v3/goods/seller/mobile/goodsFreightTemplate/delete': (call) => {
    const { world } = call
    const template = own(call)
    // Goods hold the template's id, so a template still in use must stay or they would point to
    // nothing.
    if (world.goods.some((goods) => goods.freightTemplateId === template.freightTemplateId))
      refuse(255, '该运费模板正在被商品使用，不能删除')
    world.freightTemplates = world.freightTemplates.filter((one) => one !== template)
  },
} satisfies Answers<typeof calls>
