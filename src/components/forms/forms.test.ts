/*
 * Tests the form components and their helpers in two ways: cleaning, check and moment functions
 * are called directly, while fields and forms are mounted and used like a page. `mount` puts a
 * component into the document and returns helpers that tap, type, submit and read texts. Each
 * helper waits for Vue to settle, so an expectation can follow at once. Where a test needs a
 * model, a reactive object plays the parent: the update handler writes to it, and the next drawing
 * hands the value back to the field.
 */
import { createApp, h, nextTick, reactive, type VNode } from 'vue'
import { afterEach, describe, expect, onTestFinished, test, vi } from 'vitest'
import { shownToast } from '@/platform/ui'
import { between, longest, optional, positive, required } from '@/utils/checks'
import { atMost, count, mobile, money, whole } from './cleaning'
import DateRangeField from './DateRangeField.vue'
import Form from './Form.vue'
import FormRow from './FormRow.vue'
import { boundsOf, read, wheels, within, write, type Mode } from './moments'
import TextRow from './TextRow.vue'
import ZsSelect from './ZsSelect.vue'

/**
 * Draws into a place of its own, so several fields can be mounted in one test without finding each
 * other's elements. The place is removed when the test ends, which later tests need if they search
 * the whole document.
 */
function mount(draw: () => VNode) {
  const place = document.body.appendChild(document.createElement('div'))
  const app = createApp(draw)
  app.mount(place)
  onTestFinished(() => (app.unmount(), place.remove()))
  const all = (selector: string) => [...place.querySelectorAll<HTMLElement>(selector)]
  // One update can cause the next, for example when a new value returns from the parent, so a
  // single tick is not enough.
  const settle = async () => {
    for (let turn = 0; turn < 4; turn++) await nextTick()
  }
  return {
    texts: (selector: string) => all(selector).map((element) => element.textContent.trim()),
    // Finds the first button or list item, in document order, whose name contains the text. An
    // `aria-label` takes precedence over the visible text. If nothing matches, the test fails with
    // an error here.
    async tap(name: string) {
      all('button, li')
        .find((button) => (button.getAttribute('aria-label') ?? button.textContent).includes(name))!
        .click()
      await settle()
    },
    // Returns what the field shows after the update, which can differ from both the typed text and
    // the model.
    async type(text: string) {
      const input = place.querySelector('input')!
      input.value = text
      input.dispatchEvent(new Event('input', { bubbles: true }))
      await settle()
      return input.value
    },
    async submit() {
      place.querySelector('form')!.dispatchEvent(new Event('submit'))
      await settle()
    },
  }
}

// Also runs after a failed test, so a fake clock cannot leak into the next one.
afterEach(() => void vi.useRealTimers())

// For "01.239", the part before the point loses its zero and the part after it is cut to "23". For
// the mobile number, the digits are 8613800138000, and 86 goes because a 1 and ten more digits
// follow.
test.each([
  ['money', '01.239', '1.23', money],
  ['money', '.', '0.', money],
  ['money', '¥1,000.50', '1000.50', money],
  ['a whole number', '000', '0', whole],
  ['a count', '007', '7', count],
  ['a count', '0', '', count],
  ['a count', '', '0', count],
  ['a number up to 100', '150', '100', atMost(100)],
  ['a mobile number', '+86 138 0013 8000', '13800138000', mobile],
])('as %s, "%s" is cleaned to "%s"', (_, typed, kept, clean) => expect(clean(typed)).toBe(kept))

test.each([
  ['required', required('no'), [0, false, [1]], [' ', null, []]],
  ['positive', positive('no'), ['0.01', 3], ['', '0', '1e3', 'Infinity', '-1']],
  ['between 0 and 100', between(0, 100, 'no'), [0, '100'], ['', ' ', '100.1']],
  ['empty or positive', optional(positive('no')), ['', null], [0]],
])('the check "%s" accepts and rejects the right values', (_, check, good, bad) => {
  // A check returns a message if it rejects a value, so good values must leave nothing here, and
  // neither may bad values that get no message in the next line.
  expect(good.filter((value) => check(value))).toEqual([])
  expect(bad.filter((value) => !check(value))).toEqual([])
})

describe('a form', () => {
  test('shows the corrected text, even if the correction leaves the model unchanged', async () => {
    const form = reactive({ price: '1.23', weight: '', share: 100 })
    const price = mount(() =>
      h(TextRow, { kind: 'money', modelValue: form.price, 'onUpdate:modelValue': (text) => (form.price = text) }),
    )
    // "1.234" is cut to "1.23", which the model already holds. Vue sees no change then, so the
    // field itself must put the text right.
    expect(await price.type('1.234')).toBe('1.23')
    expect(await price.type('１2。5')).toBe('12.5')

    const weight = mount(() =>
      h(TextRow, {
        kind: 'number',
        // This function alone would turn the text into "25", because it drops the full-width 1 and
        // the Chinese full stop. The result "12.5" shows that the text is narrowed before it gets
        // here.
        clean: (typed: string) => typed.replace(/[^\d.]/g, ''),
        modelValue: form.weight,
        'onUpdate:modelValue': (text) => (form.weight = text),
      }),
    )
    expect(await weight.type('１2。5')).toBe('12.5')

    const share = mount(() =>
      h(TextRow, {
        modelValue: form.share,
        'onUpdate:modelValue': (text) => (form.share = Math.min(100, Number(text))),
      }),
    )
    // Here the parent corrects the value, not the field: 1000 is limited to 100, which is again no
    // change for the model.
    expect(await share.type('1000')).toBe('100')
    // The model becomes 1, but the field must keep the point, or nobody could type a decimal such
    // as 1.5.
    expect(await share.type('1.')).toBe('1.')
  })

  // Mounts a form with a name row above a bank row. The name row is drawn only after the first
  // drawing, so callers must wait a tick before they use it.
  function named(toast: boolean) {
    const form = reactive({ name: '', named: false, bank: true })
    const onSubmit = vi.fn()
    const view = mount(() =>
      h(Form, { toast, onSubmit }, () => [
        form.named &&
          h(TextRow, {
            modelValue: form.name,
            'onUpdate:modelValue': (text) => (form.name = text),
            required: '请输入名称',
            checks: [longest(2, '太长')],
          }),
        form.bank && h(FormRow, { required: '请选择银行' }, () => h(ZsSelect)),
      ]),
    )
    // Set after mounting, so that the name row registers after the bank row although it stands
    // above it.
    form.named = true
    return { form, onSubmit, view }
  }

  test('is submitted only when all rendered rows pass their checks', async () => {
    const { form, onSubmit, view } = named(false)
    await nextTick()
    expect(view.texts('[role=alert]')).toEqual([])
    await view.submit()
    expect(view.texts('[role=alert]')).toEqual(['请输入名称', '请选择银行'])
    // A row that is no longer drawn must not block the form, so only the name is left to check.
    // Its three characters exceed the limit of two.
    form.bank = false
    await view.type('三个字')
    await view.submit()
    expect(view.texts('[role=alert]')).toEqual(['太长'])
    expect(onSubmit).not.toHaveBeenCalled()
    await view.type('好')
    await view.submit()
    expect(onSubmit).toHaveBeenCalledOnce()
  })

  // The rows are kept in a set, whose order is that of registration: bank, then name. The toast
  // must follow the order on the page instead.
  test('shows the message of the topmost row as a toast, even if that row was added last', async () => {
    const { onSubmit, view } = named(true)
    await nextTick()
    await view.submit()
    expect(shownToast.value?.text).toBe('请输入名称')
    expect(view.texts('[role=alert]')).toEqual([])
    expect(onSubmit).not.toHaveBeenCalled()
  })
})

// A 5 typed after "138" gives twelve digits. Cutting off the last one would leave 13850013800, a
// different number, so the new digit has to go.
test('a digit typed into the middle of a complete mobile number is dropped', () => {
  const kept = vi.fn()
  mount(() => h(TextRow, { kind: 'mobile', modelValue: '13800138000', 'onUpdate:modelValue': kept }))
  const input = document.querySelector('input')!
  input.value = '138500138000'
  // The cursor stands behind the new digit. It must be set before the event, because the handler
  // runs during the dispatch.
  input.setSelectionRange(4, 4)
  input.dispatchEvent(new Event('input'))
  expect(kept).toHaveBeenCalledWith('13800138000')
})

describe('the select field', () => {
  const columns = ['快递', '自提', '到店自用'].map((label, value) => ({ label, value }))
  function select(props: object) {
    const sent: unknown[] = []
    const heard = {
      'onUpdate:value': (value: unknown) => sent.push(value),
      onClkParentSelectEvent: (confirmed: unknown) => sent.push({ confirmed }),
    }
    return { sent, ...mount(() => h(ZsSelect, { columns, ...heard, ...props })) }
  }

  // Values match even if one is text and the other a number, and 0 is a choice while an empty text
  // is none. Several choices are listed in the order of the options.
  test.each([
    [{ value: '2' }, '到店自用'],
    [{ value: 0 }, '快递'],
    [{ value: '' }, '请选择'],
    [{ value: ['2', 0], multiple: true }, '快递,到店自用'],
    [{ value: [1, 2], multiple: true, isShowTagName: true }, '2个服务'],
  ])('with %j shows "%s"', (props, text) => expect(select(props).texts('.face')).toEqual([text]))

  test('drops the choices when it is closed, and sends them when they are confirmed', async () => {
    const view = select({ value: ['0'], multiple: true })
    // The first round adds 自提 and closes the panel, which must forget it. The second adds 到店自用 and
    // confirms. Clearing then sends an empty list without a confirmation.
    for (const name of ['快递', '自提', '关闭', '快递', '到店自用', '确定', '清空']) await view.tap(name)
    expect(view.sent).toEqual([['0', 2], { confirmed: ['0', 2] }, []])
  })

  test('filters the options half a second after a search, and shows all when the search is cleared', async () => {
    vi.useFakeTimers()
    const view = select({ isShowSearch: true })
    await view.tap('请选择')
    await view.type('自')
    await view.tap('搜索')
    // The search has been tapped, but its delay has not passed, so all three options are still
    // there.
    expect(view.texts('[role=radio]')).toHaveLength(3)
    await vi.advanceTimersByTimeAsync(500)
    expect(view.texts('[role=radio]')).toEqual(['自提', '到店自用'])
    await view.tap('搜索')
    await view.tap('清空')
    await vi.advanceTimersByTimeAsync(500)
    expect(view.texts('[role=radio]')).toHaveLength(3)
    await view.tap('确定')
    expect(view.sent).toEqual([null, { confirmed: null }])
  })
})

describe('dates and times', () => {
  // The columns are mode, text, earliest, latest and result. A latest day without a time lasts
  // until 23:59:59, so 08:10 on 2 May is kept. The earliest time, 09:30, counts only on its own
  // day.
  test.each<[Mode, string, string | undefined, string | undefined, string]>([
    ['date', '2023-02-31', undefined, undefined, '2023-02-28'],
    ['date', '2024-05-01 10:00:00', undefined, '2024-04-15', '2024-04-15'],
    ['datetime', '2024-05-01 08:10:00', '2024-05-01 09:30:00', undefined, '2024-05-01 09:30:00'],
    ['datetime', '2024-05-02 08:10:00', '2024-05-01 09:30:00', '2024-05-02', '2024-05-02 08:10:00'],
    ['time', '9:5', '08:30', '18:00', '09:05'],
    ['seconds', '19:20:00', undefined, '18:00:00', '18:00:00'],
  ])('as %s, "%s" with the limits %s and %s becomes "%s"', (mode, text, min, max, kept) => {
    expect(write(within(read(text, mode)!, boundsOf(mode, min, max)), mode)).toBe(kept)
  })

  test('the wheels offer nothing before the earliest moment', () => {
    // Each wheel starts at the limit because all parts before it equal those of the limit. At 10
    // o'clock, the minutes would start at 00.
    const columns = wheels([2024, 5, 20, 9, 45, 0], 'minute', boundsOf('minute', '2024-05-20 09:30'))
    expect(columns.map(([first]) => first.text)).toEqual(['2024年', '05月', '20日', '09时', '30分'])
  })

  test('if a stored period is over, the picker starts with today', async () => {
    // Only the date is faked, so real timers keep running. Months count from 0, so 4 is May.
    vi.useFakeTimers({ now: new Date(2024, 4, 20, 9, 30), toFake: ['Date'] })
    const sent = vi.fn()
    const view = mount(() =>
      h(DateRangeField, {
        modelValue: ['2023-01-01 00:00:00', '2023-01-02 00:00:00'],
        min: 'today',
        'onUpdate:modelValue': sent,
      }),
    )
    for (const name of ['2023', '下一步', '确定']) await view.tap(name)
    expect(sent.mock.calls).toEqual([[['2024-05-20 00:00:00', '2024-05-20 23:59:59']]])
  })

  test('a period starts now or, on a later day, at 00:00, unless the user has chosen a time', async () => {
    vi.useFakeTimers({ now: new Date(2024, 4, 20, 9, 30), toFake: ['Date'] })
    const form = reactive({ period: [] as string[] })
    const view = mount(() =>
      h(DateRangeField, {
        modelValue: form.period,
        min: 'now',
        'onUpdate:modelValue': (period) => (form.period = period),
      }),
    )
    // Opens the field by the "~" in its text, taps the given wheel entries for the start, and
    // confirms the end as offered.
    async function pick(...turns: string[]) {
      for (const name of ['~', ...turns, '下一步', '确定']) await view.tap(name)
      return form.period
    }
    expect(await pick()).toEqual(['2024-05-20 09:30:00', '2024-05-20 23:59:59'])
    // One minute later, the stored start of 09:30 has passed, so "now" must be read again.
    vi.setSystemTime(new Date(2024, 4, 20, 9, 31))
    expect(await pick('21日')).toEqual(['2024-05-21 00:00:00', '2024-05-21 23:59:59'])
    // Back on today, the start is the current minute. The stored end on the 21st still lies after
    // it and stays.
    expect(await pick('20日')).toEqual(['2024-05-20 09:31:00', '2024-05-21 23:59:59'])
    // The hour is chosen before the second change of day and must survive it. The old end, now
    // before the start, moves to the end of the 23rd.
    expect(await pick('22日', '08时', '23日')).toEqual(['2024-05-23 08:00:00', '2024-05-23 23:59:59'])
    expect(await pick('24日')).toEqual(['2024-05-24 08:00:00', '2024-05-24 23:59:59'])
  })
})
