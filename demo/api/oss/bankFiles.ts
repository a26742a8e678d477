/*
 * Names an agreement PDF after the contact and turns comma-separated picture paths into bank file
 * ids; an empty entry stays empty, so each id keeps its position.
 */
import type * as calls from '@/api/oss/bankFiles'
import { bankFileId } from '../../areas/documents/paths'
import { refuse, type Answers } from '../../core'

export default {
  'POST v3/oss/pdf/mark': ({ data }) =>
    data.realName ? { url: `agreements/${encodeURIComponent(data.realName)}.pdf` } : refuse(255, '请先完善网店联系人'),
  'POST v3/oss/common/uploadLcgImg': ({ data }) => ({
    fieldId: data.fileUrl
      .split(',')
      .map((path) => path && bankFileId(path))
      .join(','),
  }),
} satisfies Answers<typeof calls>
