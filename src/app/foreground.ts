import { employeeRecordActivity } from '@/api/system/front/employee'
import { device } from '@/platform/device'
import { isFramed } from '@/platform/frame'
import { setInFront } from '@/platform/page'

import { session } from '@/store/session'
const TERMINALS: Record<string, number> = { android: 2, ios: 3, harmonyos: 4 }

/** Tells the backend that the member is active. */
export function setHuoYueDu(terminalType: number) {
  employeeRecordActivity({ terminalType, memberId: session.login?.memberId }).catch((error) =>
    console.log('error3:', error),
  )
}

function shown() {
  if (!isFramed && session.token) setHuoYueDu(TERMINALS[device.platform] ?? 1)
}

export function watchForeground() {
  shown()
  document.addEventListener('visibilitychange', () => {
    const inFront = document.visibilityState === 'visible'
    setInFront(inFront)
    if (inFront) shown()
  })
}
