import { computed, ref, shallowRef } from 'vue'
import type { JobApplication } from '@/api/workcore/records'
import { jobDetail, myApplications, myJobs, roles as askRoles } from '@/api/workcore/wc'
import { usePage } from '@/platform/page'
import { sameId } from '@/utils/ids'
import { useLoad } from '@/utils/load'
import { isSignedIn } from '@/utils/login'
import { dataOf, Refusal, rowsOf, sayNothing } from '@/utils/request'
import type { Id } from '@/utils/types'
import { failsWith, learnMemberId, noneIfRefused, orNothing } from '../shared/client'
import { isUnauthorized } from '../zone/rules'
import type { Viewer } from './rules'

const PAGE_SIZE = 50

/** Loads a job, and four lookups about its viewer: member id, own jobs, roles and applications. */
export function useJobDetail() {
  const page = usePage()
  const { shareCode } = page.query
  const jobId = ref(page.query.jobId ?? '')
  const signedIn = ref(false)
  const myStatus = ref(0)
  const applicationId = ref<Id>()
  const application = shallowRef<JobApplication>()

  /** Loads something about the viewer. Guests and failed requests get `none`. */
  const lookUp = <Data>(ask: () => Promise<Data>, none: Data, onLoad?: (data: Data) => void) =>
    useLoad(async () => (signedIn.value ? ((await orNothing(ask())) ?? none) : none), { immediate: false, onLoad })

  let doubtsMember = false
  const member = lookUp(() => learnMemberId({ anew: doubtsMember }), '')
  const ownJobs = lookUp(() => rowsOf(myJobs({ pageSize: PAGE_SIZE })), [])
  const needsLogin = ref(false)
  // `roles.data` stays undefined if there was no response: the page must not treat the viewer as unverified then.
  const roles = useLoad(
    async () => {
      if (!signedIn.value) return undefined
      const answer = await askRoles()
      // Don't end the login here: other pages may still work with it, and the user only looks at a job.
      needsLogin.value = isUnauthorized(answer)
      return needsLogin.value ? undefined : rowsOf(answer).catch(noneIfRefused)
    },
    { immediate: false, renews: true, report: sayNothing },
  )
  const applications = lookUp<JobApplication[] | null>(
    () => rowsOf(myApplications({ pageSize: PAGE_SIZE })),
    null,
    (rows) => {
      if (!rows) return
      const own =
        rows.find((row) => sameId(row.applicationId, applicationId.value)) ??
        rows.find((row) => sameId(row.jobId, jobId.value))
      // The application may be on a later page of the list, so keep the known status.
      if (!own && rows.length >= PAGE_SIZE) return
      myStatus.value = own?.status ?? 0
      applicationId.value = own?.applicationId ?? applicationId.value
      application.value = own
    },
  )

  async function read() {
    signedIn.value = isSignedIn()
    // The user may have just signed in again.
    needsLogin.value = false
    if (!jobId.value && !shareCode) throw new Refusal({ msg: '招工单不存在或已失效', data: null })
    const asked = dataOf(jobDetail({ jobId: jobId.value || undefined, shareCode: shareCode || undefined }))
    doubtsMember = false
    void member.reload()
    void ownJobs.reload()
    if (jobId.value || !signedIn.value) void applications.reload()
    const { job, ...rest } = await asked
    if (!job) throw new Refusal(undefined)
    return { ...rest, job }
  }

  const load = useLoad(read, {
    onShow: true,
    report: failsWith('招工单加载失败'),
    onLoad(detail) {
      myStatus.value = Number(detail.myApplicationStatus) || myStatus.value
      applicationId.value = detail.myApplicationId || applicationId.value
      if (!jobId.value) {
        // The login returns to the job by its id. With the id in its query, this page is found and not opened twice.
        page.query.jobId = jobId.value = String(detail.job.jobId ?? '')
        void applications.reload()
      }
      doubtsMember = detail.isEmployer !== true
      // A member lookup that is still running is recent enough, so do not start another one.
      if (doubtsMember && !member.loading) void member.reload()
      void roles.reload()
    },
  })

  const viewer = computed((): Viewer => ({
    detail: load.data ?? {},
    job: load.data?.job ?? {},
    signedIn: signedIn.value,
    memberId: member.data,
    ownJobs: ownJobs.data,
    roles: roles.data,
    needsLogin: needsLogin.value,
    applicationsKnown: applications.data !== undefined,
    myStatus: myStatus.value,
  }))

  return { load, viewer, jobId, applicationId, application }
}
