/*
 * Loads the matchmaker's workbench, or sends the member to the qualification page. The
 * qualification is fetched first, and only status 2 goes on to the overview, with three demands
 * loading beside it. Other statuses and the refusals known to `STATES` both end in `sendAway`;
 * remaining failures are reported as load errors.
 */
import { ref } from 'vue'
import type { Overview } from '@/api/zozorazor/matchmaker'
import { mmDemandPool, mmOverview, mmQualification } from '@/api/zozorazor/mm'
import { usePage } from '@/platform/page'
import { useLoad } from '@/utils/load'
import { dataOf, rowsOf, sayNothing } from '@/utils/request'
import { failsWith, hasNoAccount, OFFLINE } from '../shared/client'
import { codeOf } from '../shared/steps'
import { hint, MUST_APPLY, NO_RECORD, NOT_PASSED, QUALIFICATION } from '../shared/useMatchmakerEntry'

const TEXTS: Record<number, string> = { 1: '资质审核中，请等待平台审核', 3: NOT_PASSED }
/** Qualification status by the code of the backend's refusal. */
const STATES: Record<string, number> = { [NO_RECORD]: 0, 201302: 3 }

export function useMatchmakerHome() {
  const page = usePage()
  const sentAway = ref(false)

  // The overview loads again whenever the page is shown, so the flag keeps the hint and the
  // navigation from happening twice. The empty object lets the loader return this call as its
  // overview.
  function sendAway(qualStatus = 0) {
    if (!sentAway.value) {
      hint(TEXTS[qualStatus] ?? MUST_APPLY)
      page.leave(QUALIFICATION, 400)
    }
    sentAway.value = true
    return {}
  }

  const demands = useLoad(() => rowsOf(mmDemandPool({ sortBy: 1, pageSize: 3, current: 1 })), {
    immediate: false,
    report: sayNothing,
  })
  const overview = useLoad(
    async (): Promise<Overview> => {
      const { qualStatus } = await dataOf(mmQualification(), { qualStatus: 0 })
      if (qualStatus !== 2) return sendAway(qualStatus)
      // Not awaited, so slow or failing demands do not hold up the overview.
      void demands.reload()
      return dataOf(mmOverview(), {})
    },
    {
      onShow: true,
      report(failure) {
        // Status 0 is a valid result here, hence the comparison with undefined below.
        const state = hasNoAccount(failure) ? 0 : STATES[String(codeOf(failure))]
        if (state === undefined) failsWith('工作台加载失败', OFFLINE)(failure)
        else sendAway(state)
      },
    },
  )
  page.on('pullDown', () => overview.reload())

  return { overview, demands, sentAway }
}
