import { refuse, type Routes } from '../../core'
import { keepUpload } from '../../pictures'

export const untyped = {
  'POST v3/oss/common/upload': ({ files }) => {
    const url = keepUpload(files[0] ?? refuse(255, '请选择要上传的文件'))
    return { url, path: url }
  },
} satisfies Routes
