import { post } from '@/api/call'

/** Terminal: 2 Android, 3 iOS, 4 HarmonyOS, else 1. */
export const employeeRecordActivity = post('v3/system/front/system/employee/recordActivity')<{
  terminalType: number
  memberId?: number
}>
