import type * as calls from '@/api/oss/ocr'
import { refuse, type Answers } from '../../core'

export default {
  // Does not read the picture: returns the same data for every document, and both sides' data for every ID card.
  'POST v3/oss/ocr/imgInfo': ({ world, data }) => {
    const next = world.nextRecognition
    world.nextRecognition = ''
    if (!data.imgUrl || next === 'refused') refuse(255, '图片不够清晰，请重新拍摄')
    if (next === 'unreadable') return '<html>'
    const endless = next === '长期'
    const card = {
      face: { data: { name: '叶春兰', idNumber: '332528198806150028', sex: '女', birthDate: '1988年6月15日' } },
      back: { data: { validPeriod: `2019.03.01-${endless ? '长期' : '2039.03.01'}` } },
    }
    const licence = {
      creditCode: '91331124MA2E0X7K5R',
      validFromDate: '20200105',
      validToDate: endless ? '长期' : '20400104',
    }
    return JSON.stringify({ data: data.imgType === '1' ? card : licence })
  },
} satisfies Answers<typeof calls>
