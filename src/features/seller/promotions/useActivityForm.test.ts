import { expect, test, vi } from 'vitest'
import { router, usePage } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { question } from '@/platform/ui'
import type { Answer } from '@/utils/request'
import { TOAST_MS } from './rules'
import { useActivityForm } from './useActivityForm'

/** On most phones, the field loses the focus before the click. On some, it keeps the focus until saving starts. */
test.each(['before the click', 'by the click itself'])(
  'a price that is corrected %s is saved only by the next tap',
  async (left) => {
    const add = vi.fn(async () => ({ state: 255, msg: '活动时间重叠' }) as Answer)
    const { result, close } = onPage(() =>
      useActivityForm({
        id: undefined,
        isEdit: false,
        blank: { price: 90 },
        load: async () => ({ price: 0 }),
        body: (form) => ({ ...form }),
        add,
        update: add,
        list: '/seller_spell/index',
      }),
    )
    const field = document.body.appendChild(document.createElement('input'))
    field.addEventListener('blur', () => {
      if (result.form.value.price <= 50) return
      result.form.value.price = 50
      result.correct('拼团价格不能大于原价')
    })
    field.focus()

    const tapSave = async () => {
      document.body.dispatchEvent(new Event('pointerdown', { bubbles: true }))
      if (left === 'before the click') field.blur()
      await result.submit()
    }
    await tapSave()
    expect(add).not.toHaveBeenCalled()
    await tapSave()
    expect(add).toHaveBeenCalledWith({ price: 50 })
    close()
    field.remove()
  },
)

test('after a reload, goods that a picker returns to a blank form count as unsaved changes', async () => {
  const { page, result, close } = onPage(() => {
    const page = Object.assign(usePage(), { restored: true, above: router.navigate('/seller_spell/goods')! })
    const activity = useActivityForm({
      id: undefined,
      isEdit: false,
      blank: { goods: [] as unknown[] },
      load: vi.fn(),
      hear: (picker, form) => picker.on('setGoodsList', (rows) => (form.goods = rows)),
      body: (form) => form,
      add: vi.fn(),
      update: vi.fn(),
      list: '/seller_spell/index',
    })
    return { page, ...activity }
  })
  await vi.waitFor(() => expect(result.stored.data).toBeDefined())
  expect(page.fire('back', 'user')).toEqual([undefined])
  result.page.above.opener.emit('setGoodsList', [{ goodsId: 7, goodsName: '瓜子' }])
  expect(page.fire('back', 'user')).toEqual([true])
  question.value!.answer(false)
  close()
})

test('after a reload, the late record overwrites neither typed values nor goods from the picker', async () => {
  const { page, result, close } = onPage(() => {
    const page = usePage()
    Object.assign(page, { restored: true, form: { price: 80 } })
    page.above = router.navigate('/seller_spell/goods')!
    page.above.opener.emit('setGoodsList', [{ goodsId: 7, goodsName: '瓜子' }])
    const activity = useActivityForm({
      id: '1',
      isEdit: true,
      blank: { price: 0, name: '', goods: [] as unknown[] },
      load: async () => ({ price: 90, name: 'stored', goods: [] }),
      hear: (picker, form) => picker.on('setGoodsList', (rows) => (form.goods = rows)),
      body: (form) => form,
      add: vi.fn(),
      update: vi.fn(),
      list: '/seller_spell/index',
    })
    // The typed values must stay stored, since the page may reload again before the record has loaded.
    expect(page.form).toEqual({ price: 80 })
    return activity
  })
  await vi.waitFor(() =>
    expect(result.form.value).toEqual({ price: 80, name: 'stored', goods: [{ goodsId: 7, goodsName: '瓜子' }] }),
  )
  // Restored values are unsaved changes, even if the user has touched nothing since the reload.
  expect(page.fire('back', 'user')).toEqual([true])
  question.value!.answer(false)
  close()
})

test.each([
  ['a new activity opens its list without the former filter', false],
  ['an edited activity returns to its list as it was', true],
])('%s', async (_, isEdit) => {
  vi.useFakeTimers()
  router.relaunch('/seller_spell/index')
  const list = router.current
  const save = async (): Promise<Answer> => ({ code: 200, msg: '保存成功', data: null })
  const { result } = onPage(
    () =>
      useActivityForm({
        id: isEdit ? '1' : undefined,
        isEdit,
        blank: {},
        load: async () => ({}),
        body: (form) => form,
        add: save,
        update: save,
        list: '/seller_spell/index',
        endsOnList: true,
      }),
    router.navigate('/seller_spell/add')!,
  )
  await result.submit()
  await vi.advanceTimersByTimeAsync(TOAST_MS)
  vi.useRealTimers()
  expect(router.pages.map(({ path }) => path)).toEqual(['/seller_spell/index'])
  expect(router.current === list).toBe(isEdit)
})
