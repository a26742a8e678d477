import { goodsSpecAdd, goodsSpecBatchAddSpecValue } from '@/api/goods/seller/goodsSpec'
import { usePage } from '@/platform/page'
import { $back } from '@/utils/navigation'
import { accepted, sayNothing } from '@/utils/request'
import type { Id } from '@/utils/types'
import { storeHandOver } from '../stored'
import type { HandOver } from './handOver'

const NAME_IS_KNOWN = 255

/** The id of a name in the shop's library, which takes in a new one. Nothing when that fails. */
export async function lookUpName(specName: string) {
  const answer = await goodsSpecAdd({ specName, state: 1, sort: 1 }).catch(sayNothing)
  return answer && [200, NAME_IS_KNOWN].includes(answer.state ?? 0) ? (answer.data ?? undefined) : undefined
}

export const saveValues = (specId: Id, values: { specValue: string }[]) =>
  accepted(goodsSpecBatchAddSpecValue({ specId, specValues: values.map(({ specValue }) => specValue).join(',') }))

/** Ends an editor with its result. */
export function useHandBack() {
  const page = usePage()
  return (data: HandOver) => {
    storeHandOver(data)
    page.opener.emit('acceptDataFromOpenedPage', { data })
    $back()
  }
}
