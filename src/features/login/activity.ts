import { employeeRecordActivity } from '@/api/system/front/employee'
import { device } from '@/platform/device'
import { session } from '@/store/session'

const TERMINALS: Record<string, number> = { android: 2, ios: 3, harmonyos: 4 }

/** Reports the member as active (活跃度). By default, `terminalType` stands for this phone's system. */
export function setHuoYueDu(terminalType = TERMINALS[device.platform] ?? 1) {
  employeeRecordActivity({ terminalType, memberId: session.login?.memberId }).catch((error) =>
    console.log('error3:', error),
  )
}
