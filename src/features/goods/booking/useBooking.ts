import { computed, reactive, ref, shallowRef } from 'vue'
import type { ProductAnswer } from '@/api/goods/front/goods'
import { toast } from '@/platform/ui'
import type { GoodsPage, StayDay } from '../state'
import {
  buildMonths,
  complaint,
  isPast,
  presetOf,
  select,
  stayDays,
  stayOf,
  type Cell,
  type Month,
  type Selected,
} from './calendar'

export type Booking = ReturnType<typeof useBooking>

/** Calendar and chosen stay of goods that are booked by the day, such as a room. */
export function useBooking({ state, onLoaded, onChosen, selectSpecVal }: GoodsPage) {
  /** Empty for goods that are not booked by the day. */
  const calendar = shallowRef<Month[]>([])
  const selected = shallowRef<Selected>([])
  const allSelected = computed(() => stayOf(calendar.value, selected.value))
  const show = ref(false)

  /** The last stay whose price has loaded. */
  let priced: { days: StayDay[]; selected: Selected } | null = null

  /** Reloads the product, because its price depends on the stay. If that fails, restores the stay before. */
  async function onCalendarConfirm() {
    const { product } = state
    const stay = { days: stayDays(allSelected.value), selected: selected.value }
    state.calendarData = stay.days
    if (!product?.getSpecValueIds) return
    await selectSpecVal(null, false)
    if (state.calendarData !== stay.days) return
    if (state.product !== product) priced = stay
    else if (priced) {
      state.calendarData = priced.days
      if (!show.value) selected.value = priced.selected
    }
  }

  /** Response that arrived while the calendar was open. It is applied when the calendar closes. */
  let late: ProductAnswer | null = null

  /**
   * Applies a response. Keeps the chosen stay if it can still be booked, else takes the preset one of the goods. The
   * quantity stays, too, although the price of the stay reloads.
   */
  function take({ productPeriodList, defaultProductPeriod }: ProductAnswer, quantity = state.currentSpecNum) {
    late = null
    const { calendarData: days } = state
    const before = isPast(days) ? null : { useDateStart: days[0]?.useDate, useDateEnd: days.at(-1)?.useDate }
    calendar.value = productPeriodList?.length && !state.rules.noCalendar ? buildMonths(productPeriodList) : []
    selected.value = presetOf(calendar.value, before)
    if (complaint(calendar.value, selected.value)) selected.value = presetOf(calendar.value, defaultProductPeriod)
    priced = null
    if (selected.value.length) void onCalendarConfirm()
    else state.calendarData = []
    state.currentSpecNum = quantity
  }
  const setShowCalendar = () => void (show.value = calendar.value.length > 0)
  function close() {
    show.value = false
    if (late) take(late)
  }

  onLoaded((answer) => {
    if (answer && show.value) late = answer
    else if (answer) take(answer)
  })
  onChosen((answer) => {
    if (answer.productPeriodList !== undefined) take(answer)
    setShowCalendar()
  })

  function onSelect(day: Cell) {
    const { selected: next, told } = select(calendar.value, selected.value, day)
    selected.value = next
    toast(told)
  }

  function confirm() {
    const told = complaint(calendar.value, selected.value)
    if (told) return toast(told)
    // Set the stay first: `take()` keeps it.
    state.calendarData = stayDays(allSelected.value)
    show.value = false
    if (late) take(late, 1)
    else void onCalendarConfirm()
  }

  return reactive({ calendar, selected, allSelected, show, setShowCalendar, close, onSelect, confirm })
}
