import sharp from 'sharp'
import { refuse, type Routes } from '../../core'
import { keepUpload } from '../../pictures'

/** As the picture is seen; nothing for a file that is none. */
const sizeOf = (bytes: Buffer) =>
  sharp(bytes)
    .metadata()
    .then(
      ({ autoOrient }) => autoOrient,
      () => ({}),
    )

export const untyped = {
  'POST v3/oss/common/upload': async ({ files }) => {
    const file = files[0] ?? refuse(255, '请选择要上传的文件')
    const url = keepUpload(file)
    return { url, path: url, ...(await sizeOf(file.bytes)) }
  },
} satisfies Routes
