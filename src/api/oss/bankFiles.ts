import { post } from '@/api/call'

/** Creates the depository agreement (PDF) for a name. */
export const pdfMark = post('v3/oss/pdf/mark')<{ realName: string }, { url: string }>

/** Sends stored files to the bank. Paths and ids are joined by ",", in the same order. */
export const commonUploadLcgImg = post('v3/oss/common/uploadLcgImg')<{ fileUrl: string }, { fieldId: string }>
