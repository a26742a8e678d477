/*
 * Keeps the month, day and market name that the calendar asks for, and loads the answer anew after
 * each choice. `change` and `choose` alter these values and reload, `ask` reads them when the
 * request starts, and `onLoad` writes the found market's name back for the next request.
 */
import { ref } from 'vue'
import { fairGetDetail, fairSaveVisitLog, type MarketDay, type TownMarket } from '@/api/promotion/front/fair'
import { launchMiniProgram } from '@/platform/miniProgram'
import { usePage } from '@/platform/page'
import { globalData } from '@/utils/globalData'
import { useLoad } from '@/utils/load'
import { dataOf, isFromBackend, reportAs, reportFailure, sayNothing } from '@/utils/request'
import { askedDay, dayKey, hasProgram, monthKey, nameOf } from './rules'

/** Loads the markets of the chosen day. `mark` gets the lunar dates of all market days (墟日). */
export function useMarketCalendar(mark: (lunarDates: string[]) => void) {
  const page = usePage()
  const clickDate = ref(dayKey(new Date()))
  const fairName = ref('')
  // Kept apart from `clickDate`: turning to another month leaves the chosen day as it is.
  let month = monthKey(new Date())
  let isLogged = false

  function ask(): Promise<MarketDay> {
    const asked = { month, clickDate: askedDay(clickDate.value), fairName: fairName.value || undefined }
    const answer = dataOf(fairGetDetail(asked), {})
    return page.mounted ? page.wait(answer, { after: 100, mask: false }) : answer
  }

  const day = useLoad(ask, {
    onLoad({ fair, lunarDates }) {
      mark(lunarDates ?? [])
      if (!fair) return
      fairName.value = nameOf(fair)
      if (!isLogged) fairSaveVisitLog({ fairId: fair.id }).catch(sayNothing)
      // Set even if logging fails, so one calendar logs at most one visit, for the first market it
      // finds.
      isLogged = true
    },
    report(failure) {
      // A failure from the backend empties the day already shown. `&&=` leaves `data` alone if
      // nothing has loaded yet.
      if (isFromBackend(failure)) day.data &&= {}
      else reportFailure(failure)
    },
  })

  return {
    day,
    clickDate,
    fairName,

    change(value: string, kind: 0 | 1) {
      if (kind) clickDate.value = value
      else month = value
      // Without this, the name that `onLoad` stored for the earlier market would go out with the
      // new day or month.
      fairName.value = ''
      void day.reload()
    },

    choose(town: TownMarket) {
      fairName.value = town.fairName
      if (hasProgram(town)) {
        launchMiniProgram({ id: town.wxSourceId ?? '', path: 'pages/index/index', type: globalData.wxSmallType }).catch(
          reportAs({ lost: '打开小程序失败，不支持该操作。' }),
        )
      }
      void day.reload()
    },
  }
}
