import { computed, ref, watch } from 'vue'
import {
  cartDeleteCarts,
  cartEmptyInvalid,
  cartMoveToCollection,
  type CartLine,
  type CartRecord,
  type CartShop,
} from '@/api/business/front/cart'
import { modal, toast } from '@/platform/ui'
import type { Answer } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { countOf, idOf, isLacking, linesOf, linesOfShop, selectedLines } from './rules'
import type { CartState } from './state'

const NO_LIMIT = 999_999_999

/** Removes the cart from a response that may contain a different cart. The shown cart then reloads. */
const withoutCart = async (call: Promise<Answer<unknown>>) => ({ ...(await call), data: null })

/** Returns the buyer's actions on the cart: select, change quantities, delete, and move to the collection (收藏). */
export function useEditing(cart: CartState) {
  const { page, cartType, token, guest, member, editFlag, managed, tempList, hasShops } = cart
  const topRightText = computed(() => (hasShops.value ? (editFlag.value ? '完成' : '管理') : ''))
  /** Id of the line whose action buttons are open after a long press. */
  const curOperateId = ref('')
  /** Id of the line whose number box is open. Beside a long price the number box opens only after a tap. */
  const isShowBigNumBox = ref('')

  function select(lines: CartLine[], checked: number, isAll = false) {
    // Ignore taps while the order confirmation page slides in over the cart.
    if (!page.isTop) return
    const ids = lines.map(idOf)
    if (!token.value) return guest?.select(ids, checked)
    // In management mode only "全选" also changes the ticks for the order.
    if (editFlag.value) for (const id of ids) managed.set(id, checked)
    if (!editFlag.value || isAll) void member.value?.select(ids, checked)
  }
  const check = () => select(linesOf(tempList.value), tempList.value.checkedAll ? 0 : 1, true)
  const selectGoods = (line: CartLine) => select([line], line.isChecked ? 0 : 1)
  const selectShop = (shop: CartShop) => select(linesOfShop(shop), shop.checkedAll ? 0 : 1)

  const stockOf = (line: CartLine) => (cart.userIsVirtually.value ? NO_LIMIT : (line.productStock ?? NO_LIMIT))

  /** Changes the quantity of a line. Returns false if it stays as it was; the number box must then be reset. */
  function numberChange(line: CartLine, value: number | string) {
    const held = Number(line.buyNum)
    if (Number(value) === held) return false
    const number = countOf(value)
    const stock = stockOf(line)
    if (number > stock) toast('超出库存')
    if (number > stock || number === held || !page.isTop) return false
    ;(token.value ? member.value : guest)?.count(idOf(line), number)
    return true
  }

  const short = computed(() => linesOf(tempList.value).filter((line) => isLacking(line) && stockOf(line) > 0))
  // Lower quantities to the stock. Number boxes cannot do it: they ignore stock changes, and long prices hide them.
  watch(
    () => short.value.map(idOf).join(),
    () => short.value.forEach((line) => numberChange(line, Math.min(line.buyNum, stockOf(line)))),
  )

  function manageCart() {
    editFlag.value = !editFlag.value
    managed.clear()
    closeMask()
  }

  async function remove(ids: string[], call: () => Promise<Answer<CartRecord | null>>) {
    if (token.value && !(await member.value?.remove(ids, call))) return false
    if (!token.value) guest?.remove(ids)
    closeMask()
    void cart.getCartNum()
    return true
  }

  const batchDelete = useSubmit(async () => {
    const ids = selectedLines(tempList.value).map(idOf)
    if (!ids.length) return toast('请选择删除的商品！')
    if (!(await modal({ title: '提示', content: `确定删除${ids.length}件商品?` }))) return
    // Read the cart type now: when the queued request is sent, the page may show another cart.
    const asked = { cartType: cartType.value, cartIds: ids.join() }
    const call = () => withoutCart(cartDeleteCarts(asked))
    if (await remove(ids, call)) toast('删除成功！', { icon: 'success' })
  })

  const batchCollect = useSubmit(async () => {
    const ids = selectedLines(tempList.value).map(idOf)
    if (!ids.length) return toast('请选择收藏的商品！')
    const asked = { cartType: cartType.value, cartIds: ids.join() }
    const call = () => cartMoveToCollection(asked)
    if (await remove(ids, call)) toast('收藏成功', { icon: 'success' })
  })

  const underWay = new Set<string>()
  async function operateCartGoods(kind: 'move' | 'del', line: CartLine) {
    const id = idOf(line)
    if (underWay.has(id)) return
    underWay.add(id)
    const own = { key: token.value, cartIds: id }
    const ofCart = { ...own, cartType: cartType.value }
    // Unlike in `batchCollect`, the request for "收藏" has no cart type. Its response may contain a different cart.
    const call = () => (kind === 'move' ? withoutCart(cartMoveToCollection(own)) : cartDeleteCarts(ofCart))
    const text = kind === 'move' ? '收藏成功！' : '删除成功！'
    if (await remove([id], call)) toast(text, { icon: token.value ? 'none' : 'success' })
    underWay.delete(id)
  }

  function showOperate(line: CartLine) {
    if (editFlag.value) return false
    curOperateId.value = idOf(line)
  }
  const closeMask = () => void (curOperateId.value = '')

  const changeBuyNum = (line: CartLine) => void (isShowBigNumBox.value = idOf(line))
  function closeBigPriceBox() {
    isShowBigNumBox.value = ''
    void cart.getCartData()
  }

  const clearFailureGoods = useSubmit(async () => {
    if (!(await modal({ title: '提示', content: '确定清空所有失效商品?' }))) return
    const asked = { cartType: cartType.value }
    if (await member.value?.clearInvalid(() => cartEmptyInvalid(asked))) {
      toast('清除成功！', { icon: 'success' })
    }
  })

  return {
    topRightText,
    curOperateId,
    isShowBigNumBox,
    check,
    selectGoods,
    selectShop,
    numberChange,
    manageCart,
    batchDelete,
    batchCollect,
    operateCartGoods,
    showOperate,
    closeMask,
    changeBuyNum,
    closeBigPriceBox,
    clearFailureGoods,
  }
}
