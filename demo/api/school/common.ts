/*
 * Issues a new object store credential once call.member() has returned a member.
 */
import { newCredential } from '../../areas/works/objectStore'
import type { Routes } from '../../core'

export const untyped = {
  'GET v3/school/common/getSecurityToken': (call) => call.member() && newCredential(call.world),
} satisfies Routes
