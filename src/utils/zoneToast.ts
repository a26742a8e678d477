import { toast } from '@/platform/ui'

/** The failure toast of the jobs and matchmaking zones, whose backends give their text in one of two fields. */
export const zoneToast = (answer: { msg?: string; message?: string } | undefined, fallback?: string) =>
  toast(answer?.msg || answer?.message || fallback || '操作失败，请稍后重试', { duration: 2200 })
