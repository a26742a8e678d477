export interface PointsLog {
  logId: number
  memberId: number
  /** 1 income, 2 expense. */
  type: 1 | 2
  /** The kind of change, as the log shows it. */
  typeDesc: string
  /** Without sign. */
  value: number
  description: string
  createTime: string
}

declare module '../../world' {
  interface World {
    /** Newest first. */
    pointsLogs: PointsLog[]
  }
}
