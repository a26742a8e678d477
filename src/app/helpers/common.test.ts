import { expect, test, vi } from 'vitest'
import { router } from '@/platform/page'
import { shownToast } from '@/platform/ui'
import * as common from './common'
import * as validators from './validators'

test.each<[string, unknown, unknown]>([
  ['21 rows fill three pages', common.$checkPaginationHasMore({ current: 2, pageSize: 10, total: '21' }), true],
  ['20 rows fill two pages', common.$checkPaginationHasMore({ current: 2, pageSize: 10, total: '20' }), false],
  ['a mobile number is masked', common.$replaceConByPosition('13812345678', 4, 6, '****'), '138****5678'],
  [
    'the first phone number in a text is masked',
    common.mobileFilter('单5号，电话13812345678或13912345678'),
    '单5号，电话138****5678或13912345678',
  ],
  ['only rows with new ids', common.arrCom([{ id: 1 }], [{ id: '1' }, { id: 2 }], 'id'), [{ id: 2 }]],
])('%s', (_, result, expected) => expect(result).toEqual(expected))

const messageOf = (passes: boolean) => (passes ? true : shownToast.value?.text)

test.each([
  [validators.$checkMobile, 'a13812345678', true],
  [validators.$checkMobile, '12812345678', '请输入正确的手机号!'],
  [validators.$checkMobile, '', '请输入手机号!'],
  [validators.$checkEmail, 'a.b-c@x-y.com', true],
  [validators.$checkEmail, 'a..b@x.com', '请输入正确的邮箱!'],
  [validators.$checkTel, '0571-123456', true],
  [validators.$checkTel, '010-12345678', '请输入正确的电话号码!'],
  [validators.$checkIdentity, '11010119900307123x', true],
  [validators.$checkIdentity, '110101900307123', true],
  [validators.$checkIdentity, '110101199003071234后', true],
  [validators.$checkIdentity, '110101199013071234', '请输入正确的身份证号'],
  [validators.$checkPwd, '12345', '密码最少6位哦～'],
  [validators.$checkPwd, '1'.repeat(21), '密码最多20位哦～'],
  [validators.$checkPwd, '1234567密', '密码不可以有中文哦～'],
  [validators.$checkPwd, '1234 678', '密码中不可以有空格哦～'],
  [validators.$checkPwd, '12345678', true],
])('the check %o accepts "%s" (true) or shows a message: %s', (check, value, expected) => {
  expect(messageOf(check(value))).toBe(expected)
})

test('a check that is called with a label uses it as the name of the field in its message', () => {
  expect(messageOf(validators.$checkMobile('', '收货人手机'))).toBe('请输入收货人手机!')
  expect(messageOf(validators.$checkIdentity('1', '证件号'))).toBe('请输入正确的证件号!')
})

test('an abortable promise resolves as usual, and rejects with "abort" once aborted', async () => {
  await expect(common.$createPromiseWithAbort(Promise.resolve(1))).resolves.toBe(1)
  const wait = common.$createPromiseWithAbort(new Promise(() => {}))
  common.$abortPromise(wait)
  await expect(wait).rejects.toBe('abort')
})

test('copying reports success, and an error when there is no text', async () => {
  const [success, error] = [vi.fn(), vi.fn()]
  const write = vi.spyOn(navigator.clipboard, 'writeText').mockResolvedValue()
  await common.uniCopy({ content: '', success, error })
  await common.uniCopy({ content: 12, success, error })
  expect(write).toHaveBeenCalledWith('12')
  expect([success.mock.calls, error.mock.calls]).toEqual([[['复制成功~']], [['复制的内容不能为空 !']]])
})

test('a second tap within 1.5 seconds does nothing', () => {
  router.relaunch('/pages/index/index')
  vi.useFakeTimers()
  const publish = vi.fn()
  common.$frequentyleClick(publish)
  vi.advanceTimersByTime(1400)
  common.$frequentyleClick(publish)
  expect(publish).toHaveBeenCalledTimes(1)
  vi.advanceTimersByTime(100)
  common.$frequentyleClick(publish)
  expect(publish).toHaveBeenCalledTimes(2)
  vi.useRealTimers()
})
