import { service, unavailable } from './shell'

interface Face {
  /** A liveness check. Answers a token that the backend judges; throws `Cancelled` when the user leaves it. */
  checkFace(): Promise<string>
}

export const { checkFace } = service<Face>('face', {
  checkFace: async () => unavailable('人脸核验需要在手机 App 中完成'),
})
