/*
 * Mounts the quantity field in a small host and checks what it shows, which values it sends with
 * "change" and which toast appears. The host records the values without taking them over, so the
 * value property changes only when a test sets it. The first recorded value is the initial one,
 * sent without any action by the user.
 */
import { createApp, h, nextTick, reactive } from 'vue'
import { beforeEach, expect, onTestFinished, test } from 'vitest'
import { shownToast } from '@/platform/ui'
import NumberBox from './NumberBox.vue'

function mount(given: InstanceType<typeof NumberBox>['$props']) {
  const props = reactive({ ...given })
  const sent: (number | string)[] = []
  const place = document.createElement('div')
  const app = createApp(() => h(NumberBox, { ...props, onChange: (value: number | string) => void sent.push(value) }))
  app.mount(place)
  onTestFinished(() => app.unmount())
  const input = place.querySelector('input')!
  // Vue updates the DOM asynchronously, so each action waits a tick before the test reads the
  // field.
  const fire = async (run: () => void) => {
    run()
    await nextTick()
  }
  return {
    props,
    sent,
    shown: () => input.value,
    minus: () => fire(() => place.querySelector<HTMLElement>('.minus')!.click()),
    plus: () => fire(() => place.querySelector<HTMLElement>('.plus')!.click()),
    leave: () => fire(() => input.dispatchEvent(new Event('blur'))),
    type: (text: string) =>
      fire(() => {
        // Assigning the value fires no event, so the input event is dispatched by hand.
        input.value = text
        input.dispatchEvent(new Event('input'))
      }),
  }
}

// The toast is shared by all tests, and the case of the disabled field expects none.
beforeEach(() => void (shownToast.value = null))

test.each([
  ['to less than 1', { value: 1 }, 'minus', '商品不能再减少了'],
  ['to more than the stock', { value: 5, max: 5 }, 'plus', '库存不足'],
  ['to more than the purchase limit', { value: 99_999_999, max: 999_999_999 }, 'plus', '超过购买上限'],
  ['while the field is disabled', { value: 3, disabled: true }, 'plus', undefined],
] as const)('a change of the quantity %s is refused', async (_, props, step, text) => {
  const box = mount(props)
  await box[step]()
  expect([box.shown(), box.sent.map(Number), shownToast.value?.text]).toEqual([
    String(props.value),
    [props.value],
    text,
  ])
})

test('members with `user_is_virtually` can exceed the limit of 99,999,999', async () => {
  const box = mount({ value: 99_999_999, max: 999_999_999, user_is_virtually: 1 })
  await box.plus()
  expect(box.sent.map(Number)).toEqual([99_999_999, 100_000_000])
})

test('a typed quantity above the stock is sent as the stock, and corrected on screen on blur', async () => {
  const box = mount({ value: 3, max: 50 })
  await box.type('80')
  expect([box.shown(), box.sent]).toEqual(['80', [3, 50]])
  await box.leave()
  expect([box.shown(), box.sent]).toEqual(['50', [3, 50, 50]])
})

test.each([
  ['', [3, 1]],
  ['0', [3, '0', 1]],
])('a field with the text "%s" changes to 1 when it loses focus', async (text, sent) => {
  // Clearing the field sends nothing until blur, while '0' is sent as typed and then replaced by
  // 1.
  const box = mount({ value: 3 })
  await box.type(text)
  await box.leave()
  expect([box.shown(), box.sent]).toEqual(['1', sent])
})

test('when the parent takes over the new value, "change" is not sent again', async () => {
  const box = mount({ value: 5 })
  await box.plus()
  // The parent returns the number 6 for the string '6' that was sent. The differing type must not
  // count as a change, or a third event would follow.
  box.props.value = 6
  await nextTick()
  expect(box.sent).toEqual([5, '6'])
})
