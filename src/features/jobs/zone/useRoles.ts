import { computed, ref } from 'vue'
import type { JobRole } from '@/api/workcore/records'
import { roles as askRoles } from '@/api/workcore/wc'
import { memberStorage, storage } from '@/platform/storage'
import { toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { isSignedIn } from '@/utils/login'
import { isOk, isTransient, noteAsker, Refusal } from '@/utils/request'
import { failsWith } from '../shared/client'
import { ROLE_NAMES } from '../shared/texts'
import { isUnauthorized } from './rules'

const CURRENT = 'wc_current_role'
const MEMBER: JobRole = { roleType: 0, roleName: '会员' }
const UNOPENED: JobRole[] = [1, 2, 3].map((roleType) => ({ roleType, roleName: ROLE_NAMES[roleType] }))

export function useRoles() {
  const wanted = ref(Number(storage.get(CURRENT)) || 0)

  /** Whether the last response demanded a login. */
  let neededLogin = false

  async function read() {
    const expireLogin = noteAsker()
    const answer = await askRoles()
    const needsLogin = isUnauthorized(answer)
    // A busy backend or a gateway's error page says nothing about the member's roles.
    if (!needsLogin && !isOk(answer) && isTransient(new Refusal(answer))) throw new Refusal(answer)
    const isNewLogin = neededLogin && isSignedIn()
    neededLogin = needsLogin
    // If the jobs zone refuses even a new login, keep it: other pages may accept it, and another login would not help.
    if (needsLogin && !isNewLogin) expireLogin()
    const list = isOk(answer) && Array.isArray(answer.data) ? answer.data : []
    return list.length || isSignedIn() ? list : UNOPENED
  }

  const load = useLoad(read, {
    onShow: true,
    onLoad: () => current.value.verified && actAs(current.value),
    report: (failure) => isSignedIn() && failsWith('角色加载失败', '角色加载失败')(failure),
  })
  if (!isSignedIn()) load.data = UNOPENED

  const verified = computed((): JobRole[] => load.data?.filter((role) => role.verified) ?? [])
  const current = computed(
    () => verified.value.find((role) => role.roleType === wanted.value) ?? verified.value[0] ?? MEMBER,
  )

  function actAs({ roleType }: JobRole): void {
    wanted.value = roleType
    storage.set(memberStorage(CURRENT), String(roleType))
  }

  function switchTo(role: JobRole) {
    actAs(role)
    toast(`已切换为${role.roleName}`)
  }

  return { load, verified, current, switchTo }
}
