import type { Registration } from '@/api/zozorazor/records'
import { stored } from '../shared/stored'

import { session } from '@/store/session'
export const ACTIVATION = 'inherit_activate'
export const activationTarget = () => session.member?.memberId || 'current'

/** Kept in memory only: the SMS code must not be stored on the phone. */
let smsCode = ''

export function handOverRegistration({ smsCode: code, ...form }: Registration) {
  smsCode = code
  stored.registration.set(form)
}

export function handedRegistration(): Registration | undefined {
  const form = stored.registration.get()
  return form && smsCode ? { ...form, smsCode } : undefined
}

export function dropRegistration() {
  smsCode = ''
  stored.registration.remove()
}
