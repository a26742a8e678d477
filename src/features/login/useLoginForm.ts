/*
 * Joins the login page, its invitation and the agreement row, and signs in by handing the token
 * request to `completeLogin`, which also handles its failure.
 */
import { useTemplateRef } from 'vue'
import { token } from '@/api/frontLogin/oauth'
import { dataOf } from '@/utils/request'
import { completeLogin } from './completeLogin'
import { readInvitation } from './invitation'
import { useLoginPage } from './useLoginPage'

type Login = Parameters<typeof token>[0]

/** Shared by the login pages for passwords and SMS codes. Each has an `<AgreementRow ref="agreement">`. */
export function useLoginForm() {
  const page = useLoginPage()
  const invitation = readInvitation(page.query)
  const { isTuiShou, u } = invitation
  const agreement = useTemplateRef<{ isGiven(): boolean | Promise<boolean> }>('agreement')

  const signIn = (login: Login) =>
    completeLogin(page, dataOf(token({ ...login, spreaderKey: isTuiShou ? u : undefined })), {
      isTuiShou,
      report: 'activity',
    })

  // The row is looked up at each call, because the ref is empty until the page is mounted. Without
  // a row the result is undefined, which counts as not agreed.
  return { page, invitation, hasAgreed: async () => agreement.value?.isGiven(), signIn }
}
