import { shallowRef } from 'vue'
import type { Footprint, SideOrder } from '@/api/helpdesk/sideLists'
import { requireLogin } from '@/utils/loginGate'
import { hasMorePages, usePagedList, type PagedList, type Paging } from '@/utils/pagedList'
import type { Answer, Listing } from '@/utils/request'
import type { Content } from '../content'

/** Row of a side list: goods, or an order with its `products`. */
export type Thing = Content & { orderState?: number; products?: Content[] }

export interface SideList {
  label: string
  emptyText: string
  list: PagedList<Thing>
  /** The order number to search for. Missing if the list has no search. */
  searched?: { key: string }
}

export const useSideRows = <Row>(
  load: (paging: Paging) => Promise<Answer<Listing<Row>>>,
  toThing: (row: Row) => Thing,
  pageSize = 10,
) =>
  usePagedList<Listing<Row>, object, Thing>(load, {
    pageSize,
    immediate: false,
    onBottom: false,
    read: ({ list, pagination }) => ({ rows: (list ?? []).map(toThing), hasMore: hasMorePages(pagination) }),
  })

const TO_PAY = 10

export const orderThing = ({ orderProductList, ...order }: SideOrder): Thing => ({
  ...order,
  orderStateValue: Number(order.orderState) === TO_PAY ? '待付款' : order.orderStateValue,
  products: (orderProductList ?? []).map((row) => ({
    ...row,
    goodsImage: row.productImage,
    goodsPrice: row.productShowPrice,
  })),
})

export const footprintThing = (row: Footprint): Thing => ({ ...row, goodsPrice: row.productPrice })

/** Handles the sheet of orders and goods. `open` shows one of the lists and reloads it. */
export function useSideSheet(lists: SideList[]) {
  const isOpen = shallowRef(false)
  const shown = shallowRef(lists[0])

  function open(side: SideList) {
    if (!requireLogin()) return false
    shown.value = side
    isOpen.value = true
    void side.list.reload({ keep: !side.searched })
  }

  return { lists, isOpen, shown, open }
}

export type Sheet = ReturnType<typeof useSideSheet>
