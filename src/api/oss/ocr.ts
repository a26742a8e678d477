import { post } from '@/api/call'

/** Reads a picture of a document. `imgType`: 1 identity card, 2 business licence. The result is a JSON string. */
export const ocrImgInfo = post('v3/oss/ocr/imgInfo')<{ imgType: 1 | 2; imgUrl: string }, string>
