import { service } from './shell'
import { toast } from './ui'

/** 1: granted, 0: refused this time, -1: refused for good. An object is an error of the system. */
type PermissionAnswer = 1 | 0 | -1 | { code: number; message: string }

/** Android's names of the permissions. */
export type PermissionName = 'CAMERA' | 'CALL_PHONE' | 'READ_EXTERNAL_STORAGE' | 'WRITE_EXTERNAL_STORAGE'

interface Permissions {
  /**
   * From Android 13 on, the system refuses both storage permissions. A native shell must then answer 1 without asking:
   * the system's photo picker needs no permission, nor does saving a picture to the album.
   */
  askPermission(name: PermissionName): Promise<PermissionAnswer>
  openAppSettings(): void
}

export const { askPermission, openAppSettings } = service<Permissions>('permissions', {
  // Browsers ask by themselves when the camera, the album or the position is used.
  askPermission: async () => 1,
  openAppSettings: () => toast('请在系统设置中开启权限'),
})
