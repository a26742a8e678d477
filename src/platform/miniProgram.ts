import { service, unavailable } from './shell'

interface MiniPrograms {
  /** `type` is 0 for the released version, 1 for a test and 2 for a trial version. */
  launchMiniProgram(program: { id: string; path: string; type: number }): Promise<void>
}

export const { launchMiniProgram } = service<MiniPrograms>('miniProgram', {
  launchMiniProgram: async () => unavailable('请在手机 App 中打开小程序'),
})
