import { shallowReactive } from 'vue'
import { employerApplications } from '@/api/workcore/wc'
import type { Page } from '@/platform/page'
import { rowsOf } from '@/utils/request'
import { until } from '@/utils/until'
import { orNothing } from '../shared/client'
import { applicationState } from '../shared/texts'

/** How long to wait for the first matching job of the list. After that, any matching job is chosen. */
const IN_ORDER_MS = 5000
const LONGEST_MS = 15_000

/**
 * Finds a job with an applicant who waits for the employer's decision. No list contains this, so it sends one request
 * per job. If it finds none in time, it returns a job whose request had no success, else the first job.
 */
export async function findWaiting<Id extends string | number>(page: Page, jobIds: Id[]): Promise<Id> {
  if (jobIds.length < 2) return jobIds[0]
  const waits = shallowReactive<(boolean | undefined)[]>(jobIds.map(() => undefined))
  const isFound = () => waits.includes(true)
  const isFirstFound = () => waits.find((waiting) => waiting !== false) === true
  const all = Promise.all(
    jobIds.map(async (jobId, at) => {
      const rows = await orNothing(rowsOf(employerApplications({ jobId })))
      waits[at] = rows?.some(({ status }) => status === applicationState.WAITING)
    }),
  )
  const pause = (ms: number) => new Promise<void>((resolve) => page.timeout(resolve, ms))
  await page.wait(Promise.race([all, pause(IN_ORDER_MS), until(isFirstFound)]))
  await page.wait(Promise.race([all, pause(LONGEST_MS - IN_ORDER_MS), until(isFound)]))
  const at = waits.indexOf(isFound() || undefined)
  return jobIds[Math.max(0, at)]
}
