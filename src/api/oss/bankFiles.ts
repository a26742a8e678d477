import { post } from '@/api/call'

/** Creates the depository agreement (存管协议) as a PDF with this name in it. */
export const pdfMark = post('v3/oss/pdf/mark')<{ realName: string }, { url: string }>

/** Sends stored files to the bank. Paths and ids are joined by ",", in the same order. */
export const commonUploadLcgImg = post('v3/oss/common/uploadLcgImg')<{ fileUrl: string }, { fieldId: string }>
