import { goodsSpecAdd, goodsSpecBatchAddSpecValue } from '@/api/goods/seller/goodsSpec'
import { usePage } from '@/platform/page'
import { $back } from '@/utils/navigation'
import { accepted, sayNothing } from '@/utils/request'
import type { Id } from '@/utils/types'
import { storeHandOver } from '../stored'
import type { SpecsAndProducts } from './handOver'

const NAME_IS_KNOWN = 255

/** Adds a specification name to the shop's library if it is new. Returns its id, or nothing if that fails. */
export async function lookUpName(specName: string) {
  const answer = await goodsSpecAdd({ specName, state: 1, sort: 1 }).catch(sayNothing)
  return answer && [200, NAME_IS_KNOWN].includes(answer.state ?? 0) ? (answer.data ?? undefined) : undefined
}

export const saveValues = (specId: Id, values: { specValue: string }[]) =>
  accepted(goodsSpecBatchAddSpecValue({ specId, specValues: values.map(({ specValue }) => specValue).join(',') }))

/** Returns a function that passes the products to the goods form and closes the editor. */
export function useHandBack() {
  const page = usePage()
  return (data: SpecsAndProducts) => {
    storeHandOver(data)
    page.opener.emit('acceptDataFromOpenedPage', { data })
    $back()
  }
}
