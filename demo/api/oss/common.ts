/*
 * Keeps the first uploaded file and returns its address, plus the displayed size if `sharp` can
 * read it as a picture.
 */
import sharp from 'sharp'
import { bankFileId, documentPath } from '../../areas/documents/paths'
import { refuse, type Routes } from '../../core'
import { keepUpload } from '../../pictures'

/** Returns the size of a picture as it is displayed, or {} for another file. */
const sizeOf = (bytes: Buffer) =>
  sharp(bytes)
    .metadata()
    .then(
      ({ autoOrient }) => autoOrient,
      () => ({}),
    )

export const untyped = {
  'POST v3/oss/common/upload': async ({ files, data }) => {
    const file = files[0] ?? refuse(255, '请选择要上传的文件')
    const url = keepUpload(file)
    const path = ['sellerApply', 'video'].includes(data.source) ? documentPath(url) : url
    // Makes `fieldId` from `path`, not `url`, so for the two document sources it belongs to the
    // document path. Other targets get no `fieldId`.
    return { url, path, ...(data.target === '1' && { fieldId: bankFileId(path) }), ...(await sizeOf(file.bytes)) }
  },
} satisfies Routes
