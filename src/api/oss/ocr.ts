import { post } from '@/api/call'

/** `imgType` 1 reads a side of an identity card, 2 a business licence. The answer is JSON text. */
export const ocrImgInfo = post('v3/oss/ocr/imgInfo')<{ imgType: 1 | 2; imgUrl: string }, string>
