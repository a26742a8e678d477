import { defineArea } from '../../area'

export default defineArea({
  records: { nextRecognition: () => '' },
  hooks: {
    ocr: {
      about: 'The next document that is read has no end date ("长期") or cannot be read ("refused")',
      fields: { next: '长期' },
      run: ({ world, data }) => void (world.nextRecognition = String(data.next)),
    },
  },
})
