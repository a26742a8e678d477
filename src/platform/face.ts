import { service, unavailable } from './shell'

interface Face {
  /** Checks that a real person is in front of the camera. Returns a token for the backend, or throws `Cancelled`. */
  checkFace(): Promise<string>
}

export const { checkFace } = service<Face>('face', {
  checkFace: async () => unavailable('人脸核验需要在手机 App 中完成'),
})
