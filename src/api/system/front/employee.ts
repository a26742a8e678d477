import { post } from '@/api/call'

/** Reports that the member is active. `terminalType`: 2 Android, 3 iOS, 4 HarmonyOS, 1 any other. */
export const employeeRecordActivity = post('v3/system/front/system/employee/recordActivity')<{
  terminalType: number
  memberId?: number
}>
