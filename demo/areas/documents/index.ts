/*
 * Serves drawn sample documents by the file name at the end of the address, and holds the
 * recognition result that the `ocr` hook sets.
 */
import { defineArea } from '../../area'
import { sampleDocument } from './samples'

export default defineArea({
  records: { nextRecognition: () => '' },
  serves: {
    'img/register/': async (_call, request, response) => {
      const png = await sampleDocument(request.url!.split('/').at(-1)!)
      // An unknown name gives no picture, so the answer is a 404 without a body.
      response.writeHead(png ? 200 : 404, { 'content-type': 'image/png' }).end(png)
    },
  },
  hooks: {
    ocr: {
      about:
        'Sets the result of the next document recognition: "长期" (no end date), "refused" or "unreadable" (no JSON)',
      fields: { next: '长期' },
      run: ({ world, data }) => void (world.nextRecognition = String(data.next)),
    },
  },
})
