import { expect, test, vi } from 'vitest'
import { shownToast } from '@/platform/ui'
import { arrCom, base64Encode, weBtoa } from './base'
import * as common from './common'
import { emoji, initNum } from './content'
import * as dates from './dates'
import { filters } from './filters'
import * as validators from './validators'

const march = new Date(2024, 2, 5, 9, 7, 3)
const data = (...values: unknown[]) => [{ data: values }]

const table: [string, unknown, unknown][] = [
  ['more pages', common.$checkPaginationHasMore({ current: 2, pageSize: 10, total: '21' }), true],
  ['no more pages', common.$checkPaginationHasMore({ current: 2, pageSize: 10, total: '20' }), false],

  ['price: decimals of 12.5', common.$getPartNumber(12.5, 'decimal'), '.50'],
  ['price: decimals of 0', common.$getPartNumber(0, 'decimal'), '.00'],
  ['price: long decimals', common.$getPartNumber('12.345', 'decimal'), '.345'],
  ['price: whole part', common.$getPartNumber(12.5, 'int'), '12'],
  ['price: none', common.$getPartNumber(null, 'int'), false],
  ['price: filters', filters.toSplit(filters.toFix(8)), ['8', '00']],
  ['price: as stored', [filters.toFix(null), filters.toFix('12'), filters.toFix(1.005)], ['0.00', '12.00', '1.00']],

  ['counter: up to 10000', common.$formatW(10000), 10000],
  ['counter: just above', common.$formatW(10001), '1w'],
  ['counter: one decimal', common.$formatW(15000), '1.5w'],
  ['live counter', [9999, 10000, 12345].map(initNum), [9999, '1w', '1.23w']],

  ['masked mobile', common.$replaceConByPosition('13812345678', 4, 6, '****'), '138****5678'],
  [
    'masked in a text',
    common.mobileFilter('单5号，电话13812345678或13912345678'),
    '单5号，电话138****5678或13912345678',
  ],
  ['masked names', ['ABC', 'AB', 'A'].map(filters.toAnonymous), ['A****B', 'A****A', 'A****']],
  [
    'cut text',
    [common.$ellipsisWord('一二三四', 3), common.$ellipsisWord('一二三', 3), common.$ellipsisWord(null, 3)],
    ['一二三...', '一二三', ''],
  ],
  ['numerals', [0, 8, 9].map(filters.toReplace), ['一', '九', undefined]],

  [
    'escaped markup',
    common.quillEscapeToHtml('&LT;img src="a"&gt;&amp;lt;'),
    '<img class="rich_text_image" src="a">&lt;',
  ],
  ['Base64 of UTF-8', [base64Encode('茶a'), base64Encode('')], ['6Iy2YQ==', '']],
  ['Base64 of bytes', weBtoa('\xff\xd8'), '/9g='],
  [
    'emoticons',
    [emoji.length, emoji[9], emoji[59]],
    [60, { title: '囧', src: 'emo_10.gif' }, { title: '伤心', src: 'emo_60.gif' }],
  ],
  ['unpartnered', arrCom([{ id: 1 }], [{ id: '1' }, { id: 2 }], 'id'), [{ id: 2 }]],

  ['date', dates.Format(march, 'yyyy-MM-dd'), '2024-03-05'],
  ['date: digits in a row', dates.Format(march, 'yyyyMMddhhmmss'), '20240305090703'],
  ['date: bare and short', dates.Format(march, 'yy M q'), '24 3 1'],
  ['date of a chat', dates.$formatChatTime('2024-03-05 09:07:03'), '2024年03月05日 09:07'],
  ['date from seconds', filters.getDateTime1(String(march.getTime() / 1000)), '2024-03-05 09:07:03'],
  ['month runs on', dates.DateAdd(new Date(2024, 0, 31, 8), 'm', 1), new Date(2024, 2, 2, 8)],
  [
    'quarter and week',
    [dates.DateAdd(march, 'q', -1), dates.DateAdd(march, 'w', 1)].map((date) => dates.Format(date!, 'yyyy-MM-dd')),
    ['2023-12-05', '2024-03-12'],
  ],
  ['unknown unit', dates.DateAdd(march, 'x' as 'd', 1), undefined],
  ['chat gap of three minutes', dates.$isShowTime('2024-03-05 09:07:03', '2024-03-05 09:10:03'), false],
  ['chat gap above', dates.$isShowTime('2024-03-05 09:07:03', '2024-03-05 09:10:04'), true],
  ['first chat message', dates.$isShowTime('', '2024-03-05 09:10:04'), false],

  ['goods off sale', common.$filterInvalidGoods(data({ url_type: 'goods', info: { state: 2 } })), []],
  [
    'goods of unknown state',
    common.$filterInvalidGoods(data({ url_type: 'goods', info: {} })),
    data({ url_type: 'goods', info: {} }),
  ],
  [
    'mixed goods',
    common.$filterInvalidGoods([
      { type: 'dapei', data: { info: [{ state: 3 }, { state: 5 }, { state: 0 }] } },
      { type: 'tuijianshangpin', data: { info: [{ state: 5 }] } },
      { type: 'svideo', data: { info: [{ state: 2 }] } },
      { data: 'x' },
    ]),
    [
      { type: 'dapei', data: { info: [{ state: 3 }, { state: 0 }] } },
      { type: 'svideo', data: { info: [{ state: 2 }] } },
      { data: 'x' },
    ],
  ],
  ['no decoration', common.$filterInvalidGoods(null as never), null],
]

test.each(table)('%s', (_, result, expected) => expect(result).toEqual(expected))

const said = (passes: boolean) => (passes ? true : shownToast.value?.text)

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
])('%o says of "%s": %s', (check, value, expected) => {
  expect(said(check(value))).toBe(expected)
})

test('a label names the field', () => {
  expect(said(validators.$checkMobile('', '收货人手机'))).toBe('请输入收货人手机!')
  expect(said(validators.$checkIdentity('1', '证件号'))).toBe('请输入正确的证件号!')
})

test('a text that is no bytes has no plain Base64', () => expect(() => weBtoa('茶')).toThrow(TypeError))

test('a wait can be given up', async () => {
  await expect(common.$createPromiseWithAbort(Promise.resolve(1))).resolves.toBe(1)
  const wait = common.$createPromiseWithAbort(new Promise(() => {}))
  common.$abortPromise(wait)
  await expect(wait).rejects.toBe('abort')
})

test('copying tells how it went', async () => {
  const [success, error] = [vi.fn(), vi.fn()]
  const write = vi.spyOn(navigator.clipboard, 'writeText').mockResolvedValue()
  await common.uniCopy({ content: '', success, error })
  await common.uniCopy({ content: 12, success, error })
  expect(write).toHaveBeenCalledWith('12')
  expect([success.mock.calls, error.mock.calls]).toEqual([[['复制成功~']], [['复制的内容不能为空 !']]])
})
