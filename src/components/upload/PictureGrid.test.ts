/*
 * Mounts a `PictureGrid` whose model lives in the test, and replaces the picker, the upload and
 * the confirmation with answers that the test gives. `choose` starts uploads, `answers` finishes
 * them in any order, and `urls` reads the model as one string. The tests look at the moments in
 * between, when uploads are pending or a confirmation is open.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, h, ref } from 'vue'
import { uploadFile, type HttpAnswer } from '@/platform/http'
import { pickImages } from '@/platform/media'
import { modal, toast } from '@/platform/ui'
import PictureGrid from './PictureGrid.vue'

// With `spy`, the real functions stay in place and their calls are recorded, until a test gives
// them another implementation.
vi.mock('@/platform/http', { spy: true })
vi.mock('@/platform/media', { spy: true })
vi.mock('@/platform/ui', { spy: true })

const settled = () => new Promise((resolve) => setTimeout(resolve))
/**
 * The response body is text that the grid has to parse. Its own `state` is separate from the HTTP
 * status.
 */
const body = (answer: object) => ({ status: 200, data: JSON.stringify(answer) })
const taken = (url: string) => body({ state: 200, data: { url } })

function show(held: string[], props: object = {}) {
  const pictures = ref(held.map((url) => ({ url })))
  const answers: ((answer: HttpAnswer<string>) => void)[] = []
  // An upload stays pending until the test calls its entry in `answers`, whose index follows the
  // order of the uploads.
  vi.mocked(uploadFile).mockImplementation(() => new Promise((resolve) => answers.push(resolve)))
  /** Returns new objects after each change, like `ValuePictures.vue`. The grid must find a picture by its address. */
  const copies = () => pictures.value.map((one) => ({ ...one }))
  const onAdd = vi.fn()
  const box = document.createElement('div')
  const model = { 'onUpdate:modelValue': (all: { url: string }[]) => (pictures.value = all) }
  createApp(() =>
    h(PictureGrid, { modelValue: copies(), serverUrl: '/upload', limit: 5, onAdd, ...model, ...props }),
  ).mount(box)
  const find = (label: string) => box.querySelectorAll<HTMLElement>(`[aria-label=${label}]`)
  async function choose(...names: string[]) {
    vi.mocked(pickImages).mockResolvedValue(names.map((name) => ({ name, path: `blob:${name}`, size: 1 })))
    find('添加图片')[0].click()
    // Lets the picker's promise settle, so the uploads have started when `choose` returns.
    await settled()
  }
  return { answers, onAdd, find, choose, urls: () => pictures.value.map(({ url }) => url).join('') }
}

beforeEach(() => void vi.clearAllMocks())

test('pictures that are still uploading count towards the limit', async () => {
  const { choose, find } = show(['a', 'b'])
  await choose('photo.PNG')
  expect(vi.mocked(uploadFile).mock.calls[0][0]).toMatchObject({
    formData: { fileName: expect.stringMatching(/^\d{14,}\.PNG$/) },
    header: { authorization: 'Bearer ' },
  })
  // Two pictures are held and one is uploading, which leaves room for 5 - 3 = 2. Choosing three is
  // refused as a whole: no further upload starts.
  await choose('1', '2', '3')
  expect(toast).toHaveBeenCalledWith('图片总数限制为5张，当前还可以选2张', { duration: 2000 })
  expect(uploadFile).toHaveBeenCalledOnce()
  await choose('1', '2')
  // Two more uploads fill the limit, so the button disappears although the model still holds two
  // pictures.
  expect(find('添加图片')).toHaveLength(0)
})

test.each([
  [false, 'cab'],
  [true, 'abc'],
])('uploads that finish at the same time all reach the model (plain: %s)', async (plain, order) => {
  const { choose, answers, urls, onAdd } = show([], { plain })
  await choose('1', '2', '3')
  // No update is awaited between the answers, so an upload that added its picture to an outdated
  // model would erase another. The normal grid appends in order of completion, `cab`; the plain
  // one keeps the order of choice.
  for (const at of [2, 0, 1]) answers[at](taken('abc'[at]))
  await settled()
  expect(urls()).toBe(order)
  // One call reports the whole batch, with the local paths of the pictures.
  expect(onAdd.mock.calls).toMatchObject([[{ currentImages: ['blob:1', 'blob:2', 'blob:3'] }]])
})

test('failed uploads disappear, the successful one stays, and only a refusal shows a message', async () => {
  const { choose, answers, urls, onAdd, find } = show([])
  await choose('1', '2', '3', '4')
  // The four answers are a body that is not JSON, a good body with HTTP status 502, a refusal by
  // the backend, and a success.
  answers[0]({ status: 200, data: '<html>' })
  answers[1]({ ...taken('x'), status: 502 })
  answers[2](body({ state: 255, msg: '图片过大' }))
  answers[3](taken('d'))
  await settled()
  expect(urls()).toBe('d')
  expect(find('上传中')).toHaveLength(0)
  // `onAdd` stays silent when part of a batch fails.
  expect(onAdd).not.toHaveBeenCalled()
  expect(vi.mocked(toast).mock.calls).toEqual([['图片过大', { duration: 700 }]])
})

test('a picture is removed only after confirmation', async () => {
  const { find, urls } = show(['a', 'b', 'c'])
  for (const [answer, left] of [
    [false, 'abc'],
    [true, 'ac'],
  ] as const) {
    vi.mocked(modal).mockResolvedValueOnce(answer)
    // Index 1 is the button of `b`. The first round declines and must leave all three pictures.
    find('删除图片')[1].click()
    await settled()
    expect(urls()).toBe(left)
  }
})

test('the right picture is removed, even if an upload finishes while the confirmation is open', async () => {
  const { choose, answers, find, urls } = show(['a', 'b'])
  await choose('1')
  let say!: (yes: boolean) => void
  // Keeps the confirmation open until `say` is called.
  vi.mocked(modal).mockReturnValueOnce(new Promise((told) => (say = told)))
  find('删除图片')[0].click()
  // The model becomes `a`, `b`, `c` while the question is open, and `copies` then makes new
  // objects. A removal that compares objects would no longer find `a`.
  answers[0](taken('c'))
  await settled()
  say(true)
  await settled()
  expect(urls()).toBe('bc')
})
