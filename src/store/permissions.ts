const ALBUM = {
  title: '存储空间/照片权限说明',
  text: '便于您使用该功能上传您的照片/图片/视频及用于更换头像、发布评论/分享、下载、与客服沟通等场景中读取和写入相册和文件内容。',
}

/** Texts that explain a permission while the system asks for it. */
export const mapping = {
  WRITE_EXTERNAL_STORAGE: ALBUM,
  READ_EXTERNAL_STORAGE: ALBUM,
  CALL_PHONE: {
    title: '拨打/管理电话权限说明',
    text: '便于您使用该功能联系商家或者商家与您联系等场景',
  },
  CAMERA: {
    title: '摄像头拍照权限说明',
    text: '平台需申请您的摄像头拍照权限，以便您可使用拍摄照片、上传、发送图片、扫码功能，拒绝或取消授权不影响使用其他服务',
  },
}
