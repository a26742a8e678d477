import { defineArea } from '../../area'
import { sampleDocument } from './samples'

export default defineArea({
  records: { nextRecognition: () => '' },
  serves: {
    'img/register/': async (_call, request, response) => {
      const png = await sampleDocument(request.url!.split('/').at(-1)!)
      response.writeHead(png ? 200 : 404, { 'content-type': 'image/png' }).end(png)
    },
  },
  hooks: {
    ocr: {
      about:
        'The next document that is read has no end date ("长期"), is refused ("refused") or gives no JSON ("unreadable")',
      fields: { next: '长期' },
      run: ({ world, data }) => void (world.nextRecognition = String(data.next)),
    },
  },
})
