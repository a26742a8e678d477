/*
 * Runs the form for a booking, which is one specification with one product whose prices depend on
 * the date. The fields start from the stored hand-over or blank. Submitting checks them, looks up
 * the name in the library, saves the values under its id and hands one product back to the goods
 * form.
 */
import { reactive } from 'vue'
import { usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { isBlank, passes } from '@/utils/checks'
import { useChanges, useUnsavedWarning } from '@/utils/unsavedChanges'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/types'
import { KIND } from '../kinds'
import { storedHandOver } from '../stored'
import { commaMessage, fitting, type SpecsAndProducts } from './handOver'
import { lookUpName, saveValues, useHandBack } from './library'
import { blankPriceRow, bookingProduct, gapsOf, priceRowsOf, pricesMessage } from './periods'
import { ceilings } from './productChecks'

/** The library needs a moment before it accepts values for a new name. */
const NAME_MS = 1000

/**
 * A stored booking needs both a specification and a product; otherwise the form starts blank. A
 * ratio of 0 is shown as an empty field, and submitting turns it back into 0.
 */
function startingFields(stored?: SpecsAndProducts) {
  const spec = stored?.productList.length ? stored.specInfoList[0] : undefined
  const product = spec && stored?.productList[0]
  return {
    specName: spec?.specName ?? '',
    values: spec?.specValueList.map(({ specValue }) => ({ specValue })) ?? [{ specValue: '' }],
    productStock: product?.productStock ?? '',
    scaling: product?.scaling || '',
    cashRatio: product?.cashRatio || '',
    rows: product ? priceRowsOf(product.productPeriodList ?? [], 'all') : [blankPriceRow()],
  }
}

export function useBooking(isCashback: boolean) {
  const page = usePage()
  const handBack = useHandBack()
  const stored = fitting(storedHandOver(), KIND.booking)
  const fields = reactive(startingFields(stored))
  // Ids found by earlier submits, by name. If a later lookup of the same name fails, its id is
  // still at hand.
  const known = new Map<string, Id>()
  const { isChanged, markSaved } = useChanges(() => fields)
  // The starting state is marked before `persistForm`, so that restored entries count as changes.
  markSaved()
  useUnsavedWarning(isChanged)
  page.persistForm(fields)

  const submit = useSubmit(async () => {
    const specName = fields.specName.trim()
    const typed = fields.values.map(({ specValue }) => specValue.trim())
    // Trimming comes first, so "大" and "大 " are saved as one value.
    const values = [...new Set(typed)].map((specValue) => ({ specValue }))
    const isComplete = passes(
      pricesMessage(fields.rows),
      gapsOf(fields.rows).at(-1),
      (!specName || isBlank(fields.productStock)) && '请完成规格项填写',
      typed.includes('') && '请输入规格值！',
      commaMessage(values),
    )
    if (!isComplete) return
    const lookup = lookUpName(specName)
    if (!passes(...ceilings(fields), !values.length && '请输入规格')) return
    // Waits for the slower of the two: a lookup of 300 ms still takes the full second, one of 1500
    // ms is not delayed further.
    const [found] = await Promise.all([lookup, new Promise<void>((go) => page.timeout(go, NAME_MS))])
    if (found) known.set(specName, found)
    const specId = known.get(specName) ?? ''
    const { data, msg } = await saveValues(specId, values)
    // Keeps only the values typed here, whatever else the answer lists.
    const specValueList = (data ?? [])
      .filter(({ specValue }) => typed.includes(specValue))
      .map(({ specValue, specValueId }) => ({ specValue, specValueId }))
    // The seller may have left or edited the form during the requests. Going back from a page that
    // is no longer on top would close another one, and `bookingProduct` needs at least one price
    // row.
    if (
      !page.isTop ||
      !passes(
        gapsOf(fields.rows).length > 0 && '请输入商品价格和时间段',
        !specValueList.length && '规格值保存失败，请重试',
      )
    )
      return
    const product = bookingProduct(
      fields.rows,
      specValueList.map((value) => ({ specId, specName, ...value })),
      fields.productStock,
    )
    toast(msg)
    // Return the products as they were, so that the goods form does not count as changed.
    if (stored && !isChanged()) return handBack(stored)
    // Must come before `handBack`, which leaves the page and would otherwise meet the warning
    // about unsaved changes.
    markSaved()
    handBack({
      isVirtualGoods: KIND.booking,
      specInfoList: [{ specId, specName, specValueList }],
      productList: [{ ...product, scaling: fields.scaling || 0, cashRatio: (isCashback && fields.cashRatio) || 0 }],
    })
  })

  return { fields, submit }
}
