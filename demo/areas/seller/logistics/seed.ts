/*
 * Seeds three freight templates for the demonstration shop, one for each way of charging, and
 * three carriers for every shop. `assignTemplates` then links some goods to the first template by
 * the start of their names; the id 701 is fixed, so no lookup is needed.
 */
import type { World } from '../../../world'
import { placesIn, regionsBelow } from '../../address/regions'
import { storeOf } from '../../goods/find'
import { SHOP } from '../home/seed'
import type { BoundCarrier, FreightTemplate, PriceRow } from './records'

const JARS = 701

const citiesOf = (provinces: string) =>
  provinces.split(' ').flatMap((name) => regionsBelow(placesIn(name)[0].regionCode).map(({ regionCode }) => regionCode))

/**
 * Each further step is as large as the first one. At 18 for the first 20,000 and 9 per step,
 * 50,000 cubic centimetres take 2 more steps and cost 36.
 */
const row = (
  cityCodes: string[],
  baseNumber: number,
  basePrice: number,
  addPrice: number,
  free?: number,
): PriceRow => ({
  cityCodes,
  baseNumber,
  basePrice,
  addNumber: baseNumber,
  addPrice,
  satisfyFreeFreightLimit: free ?? null,
})

export function makeTemplates(world: World): FreightTemplate[] {
  const { expressFee } = storeOf(world, SHOP)!
  const far = citiesOf('青海省 西藏自治区 新疆维吾尔自治区')
  const template = (
    at: number,
    templateName: string,
    chargeType: number,
    rows: PriceRow[],
    forbidden: string[] = [],
  ) => ({
    freightTemplateId: JARS + at,
    storeId: SHOP,
    templateName,
    chargeType,
    rows,
    forbidCityCodes: forbidden,
  })
  // The remote row of the first template has no free limit, so six jars travel free elsewhere but
  // not there.
  return [
    template(0, '蜂蜜和酒 瓶装', 1, [row([], 1, expressFee, 2, 6), row(far, 1, expressFee + 12, 6)]),
    template(1, '鲜果冷链', 2, [row([], 1, 15, 4), row(citiesOf('上海 浙江省'), 1, 10, 2)], far),
    template(2, '竹木大件', 3, [row([], 20_000, 18, 9)]),
  ]
}

export function assignTemplates({ goods }: World) {
  for (const one of goods)
    if (one.storeId === SHOP && /^(青梅酒|山野土蜂蜜|巢蜜)/.test(one.goodsName)) one.freightTemplateId = JARS
}

/**
 * Shop 113 and carrier 2 give the id 11302, unique as long as carrier ids stay below 100.
 */
export const makeBoundCarriers = ({ stores }: World): BoundCarrier[] =>
  stores.flatMap(({ storeId }) =>
    [1, 2, 3].map((expressId) => ({ bindId: storeId * 100 + expressId, storeId, expressId })),
  )
