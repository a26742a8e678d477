/*
 * Loads the seller's freight templates as options with a label and a value. An answer without a
 * `list` gives no options, and a failed load is passed to `sayNothing`.
 */
import { mobileGoodsFreightTemplateList } from '@/api/goods/seller/goodsFreightTemplate'
import type { Option } from '@/components/controls/types'
import { useLoad } from '@/utils/load'
import { dataOf, sayNothing } from '@/utils/request'

/** Page size that loads a whole list of options at once. */
export const ALL = { pageSize: 10000 }

export const useTemplateOptions = () =>
  useLoad(
    async (): Promise<Option[]> => {
      const { list } = await dataOf(mobileGoodsFreightTemplateList(ALL))
      return (
        list?.map(({ templateName, freightTemplateId }) => ({ label: templateName, value: freightTemplateId })) ?? []
      )
    },
    { report: sayNothing },
  )
